/*
 * Draws the current state of the word quiz and changes nothing in it: an answer from the keypad
 * arrives here only as a new quiz object. The last result selects one of two looks, which colours
 * the icon, the text, the box and the badge with the submitted number alike. Without a result
 * those parts are left out and the box keeps its neutral colours.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { CircleCheckIcon } from '@/components/Icons/CircleCheckIcon';
import { CircleCrossIcon } from '@/components/Icons/CircleCrossIcon';
import { Text } from '@/components/UI/Text';
import { useInstabugPrivateView } from '@/hooks/useInstabugPrivateView';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { Note } from '../Step';
import { countRightAnswers, type Quiz } from './quiz';

/**
 * Both looks have the same four fields, so the view can use either one without asking again which
 * it is.
 */
const right = {
  Icon: CircleCheckIcon,
  text: 'correct',
  color: Colors.green00AA5D,
  tint: Colors.green00AA5DWithOpacity20,
} as const;
const wrong = {
  Icon: CircleCrossIcon,
  text: 'tryAgain',
  color: Colors.errorText,
  tint: Colors.redD33842WithOpacity20,
} as const;
/**
 * Lets the border and background of the box fade within 150 ms when the feedback appears, changes
 * or goes.
 */
const fading = { transitionProperty: 'all', transitionDuration: 150 } as const;

/**
 * Shows the word that is asked for, whether the last answer was right, and the progress of the
 * quiz.
 */
export function AnimatedWordChecker({ quiz }: { quiz: Quiz }) {
  const translate = useTranslation();
  const view = useRef<View>(null);
  // The ref belongs to the outermost view, so the hook covers the word from the recovery phrase
  // together with the feedback.
  useInstabugPrivateView(view);
  const { items, currentItemIndex, result } = quiz;
  // Undefined before the first answer and again after `nextWord`, which drops the result. A wrong
  // answer stays visible until the next one. The progress does not jump in between: a right answer
  // to the second word counts as 1 + 1, and the next word then starts at index 2.
  const feedback = result && (result.isRight ? right : wrong);

  return (
    <View ref={view} aria-live="polite" style={styles.checker} testID="WordChecker-Wrapper">
      <View style={styles.result}>
        {feedback && (
          <>
            <feedback.Icon size={20} color={feedback.color} />
            <Note style={{ color: feedback.color }}>{translate(feedback.text)}</Note>
          </>
        )}
      </View>
      <Animated.View
        style={[
          styles.box,
          feedback && { borderColor: feedback.color, backgroundColor: feedback.tint },
          fading,
        ]}
      >
        {feedback && (
          <View style={[styles.badge, { backgroundColor: feedback.color }]}>
            <Note style={styles.strong}>{String(result.submitted)}</Note>
          </View>
        )}
        <Text numberOfLines={1} style={styles.word} testID="WordChecker-Word">
          {items[currentItemIndex]}
        </Text>
      </Animated.View>
      <Text style={styles.progress}>
        <Text style={styles.strong}>{String(countRightAnswers(quiz))}</Text>
        {` ${translate('of')} `}
        <Text style={styles.strong}>{String(items.length)}</Text>
        {` ${translate('confirmed')}`}
      </Text>
    </View>
  );
}

/**
 * The box adds this size to its padding on both sides, which makes room for the badge and keeps
 * the word centred. At the minimum height of 52, the borders leave 50, so a badge of 28 has 11
 * above and below it, the same as its left offset.
 */
const BADGE_SIZE = 28;

const styles = StyleSheet.create({
  checker: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: MetricsSizes.small,
    paddingVertical: MetricsSizes.regular,
  },
  result: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.tiny,
    minHeight: MetricsSizes.medium,
  },
  box: {
    justifyContent: 'center',
    // Large text needs more room: in the same width, only the first letter would be visible.
    minWidth: 200,
    minHeight: 52,
    paddingHorizontal: BADGE_SIZE + MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 26,
    borderColor: Colors.gray34,
    backgroundColor: Colors.darkCharcoalGray,
  },
  badge: {
    position: 'absolute',
    left: 11,
    alignItems: 'center',
    justifyContent: 'center',
    width: BADGE_SIZE,
    height: BADGE_SIZE,
    borderRadius: BADGE_SIZE / 2,
  },
  word: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    textAlign: 'center',
    color: Colors.white,
  },
  progress: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.nickel },
  strong: { fontFamily: FontFamily.inter.bold, color: Colors.white },
});
