/*
 * Shows the slides as cards that snap into the centre, with an arrow for each direction in which
 * there is another card. The scroll position decides which card is current: `onScroll` converts
 * the offset into `currentIndex`, and the arrows only start a scroll and leave the index to that
 * handler. To keep the first render small, it contains just the first cards, and a timer adds the
 * rest.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SmallArrowIcon } from '@/components/Icons/SmallArrowIcon';
import { TickIcon } from '@/components/Icons/TickIcon';
import { CircleButtonIcon } from '@/components/UI/CircleButtonIcon';
import { SnapScrollWrapper } from '@/components/UI/SnapScrollWrapper';
import { Text } from '@/components/UI/Text';
import { useThrottle } from '@/hooks/useThrottle';
import { W_WIDTH } from '@/platform/layout/constants';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { PartnerLogo } from './PartnerLogo';
import { type Slide, slides } from './slides';

/**
 * On a window 400 wide, a card is 252 wide, the distance between cards is 272 and the side padding
 * is 74.
 */
const GALLERY_ITEM_WIDTH = 0.63 * W_WIDTH;
const GALLERY_ITEM_HEIGHT = 360;
const GALLERY_ITEM_PADDING = MetricsSizes.regular;
const GALLERY_IMAGE_WIDTH = GALLERY_ITEM_WIDTH - 2 * GALLERY_ITEM_PADDING;
/**
 * The factor must match the 240 by 144 shape of the illustrations, because the vertical position
 * of the arrows is calculated from this height.
 */
const GALLERY_IMAGE_HEIGHT = 0.6 * GALLERY_IMAGE_WIDTH;
const GAP = 20;
/**
 * Card number `i` is centred at the offset `i * CARD_DISTANCE`. With a window of 400, the second
 * card starts at 74 + 272 = 346, and after scrolling by 272 it is at 74, the side padding.
 */
const CARD_DISTANCE = GALLERY_ITEM_WIDTH + GAP;
/** The padding that centres the first and the last card, too. */
const SIDE_PADDING = (W_WIDTH - GALLERY_ITEM_WIDTH) / 2;

/** The number of cards that the first render contains. The others follow after a delay. */
const CARDS_IN_VIEW = 2;
const OTHER_CARDS_DELAY_MS = 400;

const ARROW_SIZE = 40;
const ARROW_THROTTLE_MS = 300;
/**
 * This counts all slides, not the rendered ones, so the right arrow is there from the start. Its
 * first target, the second card, is part of the first render.
 */
const lastIndex = slides.length - 1;
/**
 * Rounds to a card and keeps the result within the list. With five slides, 1.4 gives 1, 1.6 gives
 * 2, -1 gives 0 and 5 gives 4.
 */
const nearestIndex = (position: number) => Math.min(Math.max(Math.round(position), 0), lastIndex);

/** The cards of the introduction in a horizontal list. */
export function Gallery() {
  const list = useRef<ScrollView>(null);
  const [currentIndex, setCurrentIndex] = useState(0);
  const [renderedSlides, setRenderedSlides] = useState<readonly Slide[]>(
    slides.slice(0, CARDS_IN_VIEW),
  );
  // The cleanup cancels the timer if the gallery is unmounted before the delay has passed. Cards
  // that are already shown keep their keys, so they are not mounted again.
  useEffect(() => {
    const timer = setTimeout(() => setRenderedSlides(slides), OTHER_CARDS_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  // The target is a whole number of cards from the start, so the scroll ends on a snap point. From
  // index 2, a step of 1 leads to 3 * `CARD_DISTANCE`.
  const scrollByCards = useThrottle((step: -1 | 1) => {
    list.current?.scrollTo({
      x: nearestIndex(currentIndex + step) * CARD_DISTANCE,
      animated: true,
    });
  }, ARROW_THROTTLE_MS);

  return (
    <View>
      <SnapScrollWrapper>
        <ScrollView
          ref={list}
          horizontal
          snapToInterval={CARD_DISTANCE}
          decelerationRate="fast"
          bounces={false}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          onScroll={({ nativeEvent }) =>
            setCurrentIndex(nearestIndex(nativeEvent.contentOffset.x / CARD_DISTANCE))
          }
          pagingEnabled
          contentContainerStyle={styles.cards}
        >
          {renderedSlides.map((slide) => (
            <Card key={`GalleryItem-${slide.title}`} slide={slide} />
          ))}
        </ScrollView>
      </SnapScrollWrapper>
      {currentIndex > 0 && <Arrow direction="left" onPress={() => scrollByCards(-1)} />}
      {currentIndex < lastIndex && <Arrow direction="right" onPress={() => scrollByCards(1)} />}
    </View>
  );
}

/**
 * The slide objects are module constants, so `memo` spares the cards a new render when
 * `currentIndex` changes.
 */
const Card = memo(function Card({ slide }: { slide: Slide }) {
  const { title, Illustration, features, partners } = slide;
  const translate = useTranslation();
  return (
    <View style={styles.card}>
      <View style={styles.illustration}>
        <Illustration width={GALLERY_IMAGE_WIDTH} />
      </View>
      <Text role="heading" style={styles.title}>
        {translate(title)}
      </Text>
      {features.map((feature) => (
        <View key={feature} style={styles.feature}>
          <TickIcon size={14} color={Colors.white} />
          <Text style={styles.text}>{translate(feature)}</Text>
        </View>
      ))}
      <View style={styles.partners}>
        {partners.map((name) => (
          <PartnerLogo key={name} name={name} />
        ))}
      </View>
    </View>
  );
});

/**
 * `direction` also serves as the name of the style property, so the button is pinned to the left
 * or the right edge.
 */
function Arrow({ direction, onPress }: { direction: 'left' | 'right'; onPress: () => void }) {
  const translate = useTranslation();
  return (
    <CircleButtonIcon
      size={ARROW_SIZE}
      icon={<SmallArrowIcon size={30} direction={direction} />}
      onPress={onPress}
      style={[styles.arrow, { [direction]: MetricsSizes.regular }]}
      accessibilityLabel={translate(
        direction === 'left' ? 'screenReader.previous' : 'screenReader.next',
      )}
    />
  );
}

/**
 * `gap` and the side padding must stay the same constants that `CARD_DISTANCE` and the snapping
 * build on, or cards would stop off centre. The `auto` margin pushes the partners to the bottom of
 * the fixed card height. For an image 100 high, the arrow begins (100 - 40) / 2 = 30 below the
 * image's top.
 */
const styles = StyleSheet.create({
  cards: { gap: GAP, paddingHorizontal: SIDE_PADDING },
  card: {
    width: GALLERY_ITEM_WIDTH,
    height: GALLERY_ITEM_HEIGHT,
    padding: GALLERY_ITEM_PADDING,
    borderWidth: 1,
    borderRadius: 20,
    borderColor: Colors.darkCharcoalGray,
    backgroundColor: Colors.aestheticBlack,
  },
  illustration: {
    overflow: 'hidden',
    opacity: 0.7,
    borderRadius: 12,
    boxShadow: '0 8px 20px rgba(0, 0, 0, 0.4)',
  },
  title: {
    marginTop: MetricsSizes.regular,
    marginBottom: MetricsSizes.small,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    color: Colors.white,
  },
  feature: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.small },
  text: {
    flex: 1,
    fontSize: FontSize.small,
    lineHeight: LineHeight.large,
    color: Colors.philippineSilver,
  },
  partners: { flexDirection: 'row', gap: MetricsSizes.small, marginTop: 'auto' },
  // The arrows are at the height of the illustrations, so that they cover no text of the cards on
  // the left and right.
  arrow: {
    position: 'absolute',
    top: GALLERY_ITEM_PADDING + (GALLERY_IMAGE_HEIGHT - ARROW_SIZE) / 2,
  },
});
