import { StyleSheet, View } from 'react-native';
import { getSiteImageSource } from '@/components/UI/avatarSource';
import { EItemRowPriority, ItemRow } from '@/components/UI/ItemRow';
import { defaultUserAvatar } from '@/components/UI/imageSource';
import { Text } from '@/components/UI/Text';
import { visibleText } from '@/lib/visibleText';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { ESwipeableActionType, SwipeableView } from './SwipeableView';

export interface Site {
  key: string;
  avatar?: string;
  title: string;
  subtitle: string;
  lastUsed?: string;
  remove(): void;
}

/** Lists the sites of one kind under a caption. Without sites nothing is rendered. */
export function SitesSection({ title, sites }: { title: string; sites: Site[] }) {
  if (sites.length === 0) return null;
  return (
    <View>
      <Text role="heading" style={styles.caption}>
        {title.toUpperCase()}
      </Text>
      {sites.map((site) => (
        <SwipeableView key={site.key} type={ESwipeableActionType.delete} callback={site.remove}>
          {(bin) => (
            <ItemRow
              iconSource={getSiteImageSource(site.avatar)}
              fallbackSource={defaultUserAvatar}
              title={visibleText(site.title)}
              subtitle={visibleText(site.subtitle)}
              leftSubtitleMultiline
              rightSubtitle={site.lastUsed}
              subtitlePriority={EItemRowPriority.left}
              rightSubtitleMultiline
              right={bin}
              containerStyle={styles.row}
            />
          )}
        </SwipeableView>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  caption: {
    marginTop: MetricsSizes.large,
    marginHorizontal: MetricsSizes.large,
    fontSize: FontSize.tiny,
    color: Colors.trolleyGrey,
  },
  row: { backgroundColor: Colors.white },
});
