import { useRef, useState } from 'react';
import { FlatList, StyleSheet, View, type ViewToken } from 'react-native';
import { SmallArrowIcon } from '@/components/Icons/SmallArrowIcon';
import { TickIcon } from '@/components/Icons/TickIcon';
import { CircleButtonIcon } from '@/components/UI/CircleButtonIcon';
import { SnapScrollWrapper } from '@/components/UI/SnapScrollWrapper';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { useThrottle } from '@/hooks/useThrottle';
import { W_WIDTH } from '@/platform/layout/constants';
import { useTranslation } from '@/translations/translate';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/types/theme';
import { PartnerLogo } from './PartnerLogo';
import { type Slide, slides } from './slides';

const GALLERY_ITEM_WIDTH = 0.63 * W_WIDTH;
const GALLERY_ITEM_HEIGHT = 360;
const GALLERY_ITEM_PADDING = MetricsSizes.regular;
const GALLERY_IMAGE_WIDTH = GALLERY_ITEM_WIDTH - 2 * GALLERY_ITEM_PADDING;
const GAP = 20;
const STEP = GALLERY_ITEM_WIDTH + GAP;
/** The first and the last card stand in the middle, too. */
const BESIDE = (W_WIDTH - GALLERY_ITEM_WIDTH) / 2;

/** At first; the others are drawn after the page is there. */
const CARDS_IN_VIEW = 2;

const ARROW_SIZE = 40;
const ARROW_THROTTLE = 300;
const last = slides.length - 1;

const placeOf = (_: unknown, index: number) => ({
  index,
  length: GALLERY_ITEM_WIDTH,
  offset: BESIDE + index * STEP,
});
const viewability = { viewAreaCoveragePercentThreshold: 70 };

/** The cards of the introduction, one after the other. */
export function Gallery() {
  const list = useRef<FlatList<Slide>>(null);
  const [current, setCurrent] = useState(0);
  const show = useEvent(({ viewableItems }: { viewableItems: ViewToken<Slide>[] }) => {
    const index = viewableItems[0]?.index;
    if (typeof index === 'number') setCurrent(index);
  });
  const go = useThrottle((step: -1 | 1) => {
    const index = Math.min(Math.max(current + step, 0), last);
    list.current?.scrollToIndex({ index, animated: true, viewPosition: 0.5 });
  }, ARROW_THROTTLE);

  return (
    <View>
      <SnapScrollWrapper>
        <FlatList
          ref={list}
          horizontal
          data={slides}
          keyExtractor={({ title }) => `GalleryItem-${title}`}
          renderItem={({ item }) => <Card slide={item} />}
          getItemLayout={placeOf}
          initialNumToRender={CARDS_IN_VIEW}
          snapToInterval={STEP}
          decelerationRate="fast"
          bounces={false}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          viewabilityConfig={viewability}
          onViewableItemsChanged={show}
          pagingEnabled
          contentContainerStyle={styles.cards}
        />
      </SnapScrollWrapper>
      {current > 0 && <Arrow direction="left" onPress={() => go(-1)} />}
      {current < last && <Arrow direction="right" onPress={() => go(1)} />}
    </View>
  );
}

function Card({ slide: { title, Picture, features, partners } }: { slide: Slide }) {
  const translate = useTranslation();
  return (
    <View style={styles.card}>
      <View style={styles.picture}>
        <Picture width={GALLERY_IMAGE_WIDTH} />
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
}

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

const styles = StyleSheet.create({
  cards: { gap: GAP, paddingHorizontal: BESIDE },
  card: {
    width: GALLERY_ITEM_WIDTH,
    height: GALLERY_ITEM_HEIGHT,
    padding: GALLERY_ITEM_PADDING,
    borderWidth: 1,
    borderRadius: 20,
    borderColor: Colors.darkCharcoalGray,
    backgroundColor: Colors.aestheticBlack,
  },
  picture: {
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
  arrow: { position: 'absolute', top: (GALLERY_ITEM_HEIGHT - ARROW_SIZE) / 2 },
});
