import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { useAnimatedReaction, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';
import { DATE_AND_TIME, time } from '@/lib/time';
import { haptics } from '@/platform/device/haptics';
import { adjustable } from '@/platform/input/adjustable';
import { useTranslation } from '@/translations/translate';
import { SelectionDotWithLine } from './SelectionDotWithLine';
import { nearestIndex, type Plot } from './scale';

const { lightImpact } = haptics;
/** A finger that rests this long selects a point instead of scrolling the page. */
const HOLD_MS = 200;

/** Covers the chart and selects the point that is nearest to the finger or mouse. */
export function Selection({ plot, width }: { plot: Plot; width: number }) {
  const translate = useTranslation();
  const { points, xs } = plot;
  const last = points.length - 1;
  const view = useRef<View>(null);
  const claimsPointer = useClaimedPointer(view);
  const isActive = useSharedValue(false);
  const index = useSharedValue(last);

  // The crosshair moves on the animation thread. React renders only when another point is selected,
  // to update the price and the date.
  const [picked, setPicked] = useState(last);
  useAnimatedReaction(
    () => index.get(),
    (now, before) => {
      if (now !== before) scheduleOnRN(setPicked, now);
    },
  );

  const pick = ({ x }: { x: number }) => {
    'worklet';
    index.set(nearestIndex(xs, x));
    isActive.set(true);
  };
  const release = () => {
    'worklet';
    isActive.set(false);
  };
  const createDrag = () =>
    Gesture.Pan()
      .onStart((event) => {
        claimsPointer.set(true);
        scheduleOnRN(lightImpact);
        pick(event);
      })
      .onUpdate(pick)
      .onEnd(() => {
        claimsPointer.set(false);
        release();
      });
  const gesture = Gesture.Simultaneous(
    Gesture.Race(
      createDrag().activeOffsetX([-4, 4]).failOffsetY([-12, 12]),
      createDrag().activateAfterLongPress(HOLD_MS),
    ),
    Gesture.Hover().onBegin(pick).onUpdate(pick).onFinalize(release),
  );
  const step = (steps: number) => {
    // The first press of an arrow key only shows the crosshair.
    const isFirstArrow = !isActive.get() && Math.abs(steps) === 1;
    const selected = Math.min(index.get(), last) + (isFirstArrow ? 0 : steps);
    index.set(Math.min(last, Math.max(0, selected)));
    isActive.set(true);
  };

  const point = points[Math.min(picked, last)];
  const value = String(point?.value ?? '');
  const date = point ? time(point.date).format(DATE_AND_TIME) : '';
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <View
        ref={view}
        style={styles.area}
        {...adjustable(step)}
        onBlur={release}
        aria-label={translate('titles.priceChart')}
        aria-valuemin={0}
        aria-valuemax={last}
        aria-valuenow={Math.min(picked, last)}
        aria-valuetext={`${value}, ${date}`}
        testID="PriceChart-Selection"
      >
        <SelectionDotWithLine
          plot={plot}
          width={width}
          index={index}
          isActive={isActive}
          value={value}
          date={date}
        />
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ area: { ...StyleSheet.absoluteFill, cursor: 'pointer' } });
