import { StyleSheet, View } from 'react-native';
import { ArrowTopRightIcon } from '@/components/Icons/ArrowTopRightIcon';
import { ShareIcon } from '@/components/Icons/ShareIcon';
import { imageSources } from '@/components/nft/media';
import { CircleButtonIcon } from '@/components/UI/CircleButtonIcon';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useShare } from '@/hooks/useShare';
import { creatorText, MAX_PARAGRAPH_LENGTH } from '@/lib/creatorText';
import { openUrl } from '@/lib/links';
import { CIRCLE_IMAGE_SIZE, CIRCLE_IMAGE_TOP_PADDING } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { target } from '@/platform/target';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NftCollectionRecord } from '@/types/nft';
import { marketLinks, marketUrl } from '../marketLinks';

export const IMAGE_END = CIRCLE_IMAGE_TOP_PADDING + CIRCLE_IMAGE_SIZE;

interface Props {
  collection: Partial<NftCollectionRecord>;
  title: string;
  /** Receives the distance from the header's top to the end of the title. */
  onTitleEnd: (y: number) => void;
}

export function ScrollHeader({ collection, title, onTitleEnd }: Props) {
  const translate = useTranslation();
  const { share } = useShare();
  const { collection_name: name = '', img, author, data } = collection;
  const hasMarketLinks = target !== 'ios';
  return (
    <View
      style={styles.header}
      onLayout={({ nativeEvent: { layout } }) => {
        if (layout.height > 0) layoutHelper.setCollectionDetailsHeaderHeight(layout.height);
      }}
    >
      <ImageWithPreloader
        {...imageSources(img, CIRCLE_IMAGE_SIZE)}
        hasSpinner={false}
        wrapperStyle={styles.imageFrame}
        imageStyle={styles.image}
      />
      <View
        style={styles.titleRow}
        onLayout={({ nativeEvent: { layout } }) => {
          if (layout.height > 0) onTitleEnd(layout.y + layout.height);
        }}
      >
        <Text role="heading" numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        {hasMarketLinks && (
          <CircleButtonIcon
            size={24}
            icon={<ShareIcon size={24} color={Colors.eerieBlack} />}
            onPress={() => share({ message: marketUrl(name), dialogTitle: title })}
            accessibilityLabel={translate('media.share')}
          />
        )}
      </View>
      {data?.description ? (
        <Text numberOfLines={3} style={styles.description}>
          {creatorText(data.description, MAX_PARAGRAPH_LENGTH)}
        </Text>
      ) : null}
      {author ? (
        <Text numberOfLines={1} style={styles.description}>
          {`${translate('by')} `}
          <Text style={styles.author}>{creatorText(author)}</Text>
        </Text>
      ) : null}
      {hasMarketLinks && (
        <>
          <Text style={styles.caption}>{translate('titles.viewOn')}</Text>
          <View style={styles.markets}>
            {marketLinks(name).map(({ key, title: text, url }) => (
              <ViewOnMarketButton key={key} text={text} onPress={() => openUrl(url)} />
            ))}
          </View>
        </>
      )}
    </View>
  );
}

const ViewOnMarketButton = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <PressArea onPress={onPress} style={styles.market}>
    <Text style={styles.marketText}>{text}</Text>
    <ArrowTopRightIcon size={24} color={Colors.eerieBlack} />
  </PressArea>
);

const styles = StyleSheet.create({
  header: {
    paddingTop: CIRCLE_IMAGE_TOP_PADDING,
    paddingBottom: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.large,
    backgroundColor: Colors.white,
  },
  imageFrame: {
    alignSelf: 'center',
    borderRadius: CIRCLE_IMAGE_SIZE / 2,
    boxShadow: '0 6px 18px rgba(0, 0, 0, 0.14)',
  },
  image: {
    width: CIRCLE_IMAGE_SIZE,
    height: CIRCLE_IMAGE_SIZE,
    borderRadius: CIRCLE_IMAGE_SIZE / 2,
  },
  titleRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.medium,
    marginTop: MetricsSizes.medium,
  },
  title: {
    flex: 1,
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.larger,
    lineHeight: LineHeight.extraLarge,
    color: Colors.eerieBlack,
  },
  description: {
    marginTop: MetricsSizes.tiny,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
  author: { fontFamily: FontFamily.inter.medium, color: Colors.eerieBlack },
  caption: { marginTop: MetricsSizes.regular, fontSize: FontSize.tiny, color: Colors.grey },
  markets: { flexDirection: 'row', flexWrap: 'wrap', gap: MetricsSizes.small, marginTop: 8 },
  market: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.tiny,
    paddingVertical: MetricsSizes.tiny,
    paddingHorizontal: MetricsSizes.small,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.whisper,
  },
  marketText: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.small,
    color: Colors.eerieBlack,
  },
});
