/*
 * Shows a panel with a heading, a description and a row of store badges. The badges are built from
 * a small table, and pressing one passes its address to `openUrl`.
 */
import { StyleSheet, View } from 'react-native';
import { DownloadIcon } from '@/components/Icons/DownloadIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { openUrl } from '@/lib/links';
import { TOLVANE_APP_STORE_URL, TOLVANE_GOOGLE_PLAY_URL } from '@/services/networks/endpoints';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/**
 * The order here is the order on the screen. `name` is both the React key and the label, and it is
 * shown as it stands instead of being translated, so names must be distinct.
 */
const stores = [
  { name: 'Google Play', url: TOLVANE_GOOGLE_PLAY_URL },
  { name: 'App Store', url: TOLVANE_APP_STORE_URL },
];

/** Recommends the phone apps to users of the web build. */
export function StorePanel() {
  // Only the heading and the description go through the translations. The badges have the role of
  // a link, because a press opens an address and submits nothing.
  const translate = useTranslation();
  return (
    <View style={styles.panel}>
      <Text role="heading" style={styles.title}>
        {translate('titles.enhancedSecurity')}
      </Text>
      <Text style={styles.description}>{translate('descriptions.transformPhoneIntoLedger')}</Text>
      <View style={styles.stores}>
        {stores.map(({ name, url }) => (
          <PressArea
            key={name}
            role="link"
            onPress={() => openUrl(url)}
            hitSlop={MetricsSizes.tiny}
            style={styles.badge}
          >
            <DownloadIcon size={14} color={Colors.white} />
            <Text style={styles.store} numberOfLines={1} maxFontSizeMultiplier={1}>
              {name}
            </Text>
          </PressArea>
        ))}
      </View>
    </View>
  );
}

/**
 * The badge has a fixed size of 98 by 29, so its label is held to one line and to its normal font
 * size. `hitSlop` extends the touch area beyond that low box, without changing the layout.
 */
const styles = StyleSheet.create({
  panel: {
    alignItems: 'center',
    padding: MetricsSizes.medium,
    borderRadius: 20,
    backgroundColor: Colors.aestheticBlack,
  },
  title: {
    textAlign: 'center',
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.regular,
    color: Colors.white,
  },
  description: {
    marginTop: MetricsSizes.small,
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.philippineSilver,
  },
  stores: { flexDirection: 'row', gap: MetricsSizes.medium, marginTop: MetricsSizes.medium },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: MetricsSizes.tiny,
    width: 98,
    height: 29,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: Colors.gray52,
    backgroundColor: Colors.black,
  },
  store: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.tiny, color: Colors.white },
});
