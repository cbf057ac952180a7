import { memo, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useEvent } from '@/hooks/useEvent';
import { useLatestValue } from '@/hooks/useLatestValue';
import { useReceivesKeyPresses } from '@/hooks/useReceivesKeyPresses';
import { keyProps } from '@/platform/input/keyProps';
import { onKeyPressed } from '@/platform/input/pageKeys';
import { BOTTOM_INSET, TOP_INSET, W_HEIGHT, W_WIDTH } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { moveBottomToasts } from '@/services/feedback/toast';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { getKeyboardItems, type KeyboardItem, keyName } from './keyboardItems';
import { PressArea } from './PressArea';
import { Text } from './Text';

interface Props {
  /** The amount typed so far, which the parent stores. */
  value: string;
  /** The amount that the screen shows while nothing is typed. Backspace edits it, and every other key replaces it. */
  preset?: string;
  onValueChange: (value: string) => void;
  /** The maximum number of decimals. With 0 the default applies. */
  precision?: number;
  /** Use this on dark screens. */
  light?: boolean;
  /** The distance of toasts above the keypad. By default they appear at the top of the screen. */
  toastGap?: number;
}

/** The window extends beneath the system's bars. */
const KEY_HEIGHT = (W_HEIGHT - TOP_INSET - BOTTOM_INSET) * 0.09;
const items = { light: getKeyboardItems(true), dark: getKeyboardItems() };

/** Returns the amount after a key was pressed, or undefined if the key has no effect. */
function amountAfter(value: string, { type, amount }: KeyboardItem, precision: number) {
  if (type === 'backspace') return value.length === 1 ? '0' : value.slice(0, -1);
  const dot = value.indexOf('.');
  if (type === 'dot') return dot < 0 ? `${value}.` : undefined;
  const isFull = dot >= 0 && value.length - dot - 1 >= precision;
  return isFull ? undefined : `${value}${amount}`;
}

/** The keypad for amounts. In the browser the computer's keyboard works as well. */
export const Keyboard = memo(function Keyboard({
  value,
  preset = '',
  onValueChange,
  precision,
  light = false,
  toastGap,
}: Props) {
  const [latest, change] = useLatestValue(value, onValueChange);
  const press = useEvent((item: KeyboardItem) => {
    const before = latest.current || (item.type === 'backspace' ? preset : '');
    const next = amountAfter(before, item, precision || AMOUNT_PRECISION);
    if (next !== undefined) change(next);
  });
  const receivesKeyPresses = useReceivesKeyPresses();
  useEffect(() => {
    if (!receivesKeyPresses) return;
    return onKeyPressed((key) => {
      const item = items.dark.find(({ webKeyEquivalents }) => webKeyEquivalents.includes(key));
      if (item) press(item);
    });
  }, [receivesKeyPresses, press]);
  useEffect(() => {
    if (!receivesKeyPresses) return;
    return moveBottomToasts(toastGap === undefined ? 'top' : 4 * KEY_HEIGHT + toastGap);
  }, [receivesKeyPresses, toastGap]);

  return (
    <View style={keypadStyles.keypad}>
      {items[light ? 'light' : 'dark'].map((item) => {
        // 0 is falsy, so the name of its key ends in the type, "number".
        const name = `SelectAmount-KeyboardButton-${item.amount || item.type}`;
        return (
          <PressArea
            key={name}
            {...keyProps(() => press(item))}
            style={keypadStyles.key}
            aria-label={keyName(item)}
            testID={name}
          >
            {typeof item.icon === 'string' ? (
              <Text
                style={[keypadStyles.label, light && keypadStyles.light]}
                maxFontSizeMultiplier={1.4}
              >
                {item.icon}
              </Text>
            ) : (
              item.icon
            )}
          </PressArea>
        );
      })}
    </View>
  );
});

export const keypadStyles = StyleSheet.create({
  keypad: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignSelf: 'center',
    width: W_WIDTH - 2 * MetricsSizes.large,
    // The window may have become narrower since `W_WIDTH` was read.
    maxWidth: '100%',
    marginTop: layoutHelper.selectBasedOnScreenAndFont(MetricsSizes.tiny, MetricsSizes.large),
  },
  key: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    // Each key is so wide that only three fit in a row, whatever their labels are.
    flexBasis: '30%',
    height: KEY_HEIGHT,
    borderRadius: 8,
    outlineOffset: -4,
  },
  label: {
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.extraLarge,
    textAlign: 'center',
    color: Colors.eerieBlack,
  },
  light: { color: Colors.white },
});
