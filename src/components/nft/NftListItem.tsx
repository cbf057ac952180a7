/*
 * Renders one card of a two-column NFT grid, with an image or a video poster above up to three
 * lines of text, and supplies the list props that go with it. The sizes derive from the window's
 * width once, when the module loads, and the card and its media share them. Where the media cannot
 * be clipped to the border, the card has no border of its own and a transparent overlay draws it
 * last.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { noScrollAnchoring } from '@/components/UI/noScrollAnchoring';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { VideoPoster } from '@/components/UI/video/VideoPoster';
import { creatorText } from '@/lib/creatorText';
import { W_WIDTH } from '@/platform/layout/constants';
import { target } from '@/platform/target';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { buildIPFSUrl, imageSources } from './media';

const GAP = MetricsSizes.small;
/**
 * Two cards, the gap between them and a margin on both sides fill the window. With a width of 390,
 * margins of 20 and a gap of 10, a card is (390 - 40 - 10) / 2 = 170 wide.
 */
const CARD_WIDTH = (W_WIDTH - 2 * MetricsSizes.large - GAP) / 2;
/** Android cannot clip the media to the card's border, so there a separate border is rendered above the media. */
const canClipToBorder = target !== 'android';
/**
 * A border of 1 on both sides takes 2 from the inner width, so a card of 170 leaves 168 for the
 * media. The overlay takes no space.
 */
const MEDIA_WIDTH = canClipToBorder ? CARD_WIDTH - 2 : CARD_WIDTH;

interface Props {
  /**
   * The card is memoized with a shallow comparison, so a new function on each render of the list
   * would render the card again.
   */
  onPress: () => void;
  /** Whether this is the right card of a row. */
  isEven?: boolean;
  /**
   * An empty title is replaced by a blank, so that the line keeps its height and the texts of
   * neighbouring cards stay level.
   */
  title?: string;
  desc?: string;
  /**
   * This line is rendered even when empty. It takes the fainter style only below a `desc`, and
   * otherwise the style that `desc` would have.
   */
  subtitle?: string;
  /** The image and the video are IPFS hashes. The video is shown only if there is no image. */
  img?: string;
  video?: string;
}

/** A card in a grid of two columns. */
export const NftListItem = memo(function NftListItem(card: Props) {
  const { desc, subtitle, img, video } = card;
  return (
    <PressArea
      onPress={() => card.onPress()}
      style={[
        styles.card,
        canClipToBorder && styles.border,
        card.isEven ? styles.right : styles.left,
      ]}
      testID="NftListItem"
    >
      {video && !img ? (
        <VideoPoster uri={buildIPFSUrl(video)} style={styles.media} />
      ) : (
        <ImageWithPreloader
          {...imageSources(img, MEDIA_WIDTH)}
          hasSpinner={false}
          imageStyle={styles.media}
        />
      )}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title} testID="NftListItem-Title">
          {creatorText(card.title) || ' '}
        </Text>
        {desc ? (
          <Text numberOfLines={1} style={styles.line}>
            {desc}
          </Text>
        ) : null}
        <Text numberOfLines={1} style={desc ? styles.faint : styles.line}>
          {subtitle}
        </Text>
      </View>
      {!canClipToBorder && <View style={[styles.border, styles.overlay]} />}
    </PressArea>
  );
});

/** The props of the list that contains the cards. */
export const nftGrid = {
  numColumns: 2,
  onEndReachedThreshold: 1,
  maintainVisibleContentPosition: noScrollAnchoring,
};

/**
 * Each card contributes half of the gap on its inner side. The overlay covers the whole card, so
 * it must ignore pointer events or it would take the presses.
 */
const styles = StyleSheet.create({
  card: { width: CARD_WIDTH, marginBottom: GAP, borderRadius: 8, overflow: 'hidden' },
  left: { alignSelf: 'flex-end', marginRight: GAP / 2 },
  right: { marginLeft: GAP / 2 },
  border: { borderWidth: 1, borderColor: Colors.whisper },
  overlay: {
    ...StyleSheet.absoluteFill,
    borderRadius: 8,
    borderColor: 'rgba(0, 0, 0, 0.1)',
    pointerEvents: 'none',
  },
  media: { width: MEDIA_WIDTH, height: 0.7 * MEDIA_WIDTH },
  texts: {
    gap: MetricsSizes.extraTiny,
    paddingVertical: MetricsSizes.small,
    paddingHorizontal: 12,
  },
  title: {
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.eerieBlack,
  },
  line: { fontSize: FontSize.tiny, lineHeight: LineHeight.normal, color: Colors.gray52 },
  faint: {
    fontFamily: FontFamily.inter.extraLight,
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.regular,
    color: Colors.eerieBlack,
  },
});
