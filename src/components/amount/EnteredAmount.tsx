/*
 * Displays an amount in large type with its counterpart in a smaller line underneath, optionally
 * between a button that switches the unit and one for the maximum. The component keeps no state:
 * the typed text, its validity and the input unit come from the parent, and presses go back
 * through callbacks. A hook turns the raw text into the two display strings, and both are drawn by
 * a component that shrinks them to the available width.
 */
import Big from 'big.js';
import { StyleSheet, View } from 'react-native';
import { SwitchIcon } from '@/components/Icons/SwitchIcon';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { PressArea } from '@/components/UI/PressArea';
import { W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ESendingAmountInputTypes, useAmountFormatter } from './amountTexts';
import { FittedText } from './FittedText';

interface Props {
  /** The amount as it is typed, which may be unfinished, such as "12.". */
  amount: string;
  /**
   * Tells the formatter which unit the typed number is in. It counts as a token amount if this is
   * left out.
   */
  amountInputType?: ESendingAmountInputTypes;
  /** The maximum number of decimals. */
  precision: number;
  /** The symbol from the token's contract, if it has been read. */
  contractSymbol?: string;
  /** Removes zeros at the end of the decimals. */
  trimMantissa?: boolean;
  /**
   * The parent decides this. Here it affects only the colour and blocks nothing.
   */
  isAmountCorrect: boolean;
  /** Use this on dark screens. */
  light?: boolean;
  /**
   * Shows or hides both buttons together. Their callbacks are optional, and a press without one
   * does nothing.
   */
  withButtons?: boolean;
  onSwitchPress?: () => void;
  onMaxPress?: () => void;
}

/**
 * The block takes a fixed share of the window height, so content below it does not move as the
 * text changes. At a height of 800 that is 120 or 160, depending on the screen width. It is
 * computed once when the module loads.
 */
const HEIGHT = W_HEIGHT * layoutHelper.selectSmallScreenWidth(0.15, 0.2);
const FONT_SIZE = layoutHelper.selectSmallScreenWidth(FontSize.extraLarge, FontSize.extraHuge);
/** The font size for tokens with more decimals than NVX, whose amounts are longer. */
const LONG_FONT_SIZE = 0.8 * layoutHelper.selectSmallScreenWidth(FontSize.huge, FontSize.extraHuge);

/** A large amount of the active asset, with its value below it. */
export function EnteredAmount({
  amount,
  amountInputType = ESendingAmountInputTypes.TOKEN,
  precision,
  contractSymbol,
  trimMantissa,
  isAmountCorrect,
  light,
  withButtons,
  onSwitchPress,
  onMaxPress,
}: Props) {
  const translate = useTranslation();
  // The formatter receives the text as typed rather than a parsed number, so it can tell an
  // unfinished entry such as "12." from "12".
  const texts = useAmountFormatter(
    amount,
    precision,
    amountInputType,
    trimMantissa,
    contractSymbol,
  );
  // Later styles win, so an amount of zero is grey even when it is marked as incorrect, and an
  // incorrect one has the error colour on dark screens too. The zero test parses the text with
  // Big, which accepts "12." but throws on text that is not a number, so the parent must pass "0"
  // and not an empty string for an empty entry.
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        {withButtons && (
          <PressArea
            onPress={onSwitchPress}
            hitSlop={MetricsSizes.small}
            style={styles.switch}
            aria-label={translate('send.switchUnit')}
            testID="EnteredAmount-SwitchIcon"
          >
            <SwitchIcon size={24} />
          </PressArea>
        )}
        <View style={styles.middle}>
          <FittedText
            fontSize={precision > AMOUNT_PRECISION ? LONG_FONT_SIZE : FONT_SIZE}
            style={[
              styles.amount,
              light && styles.light,
              !isAmountCorrect && styles.wrong,
              new Big(amount).eq(0) && styles.zero,
            ]}
            testID="EnteredAmount-Amount"
          >
            {texts.primaryAmount}
          </FittedText>
        </View>
        {withButtons && (
          <Button
            title={translate('max').toLocaleUpperCase()}
            onPress={() => onMaxPress?.()}
            theme={light ? EButtonTheme.light : EButtonTheme.dark}
            style={styles.max}
            textStyle={styles.maxText}
            testID="EnteredAmount-MaxButton"
          />
        )}
      </View>
      <FittedText fontSize={FontSize.regular} style={styles.worth} testID="EnteredAmount-Worth">
        {texts.secondaryAmount}
      </FittedText>
    </View>
  );
}

/**
 * The switch button is a circle of this size with a radius of 20. The maximum button has it only
 * as its minimum width, so a longer translated label can widen it.
 */
const BUTTON_SIZE = 40;

const styles = StyleSheet.create({
  block: {
    alignSelf: 'stretch',
    justifyContent: 'center',
    height: HEIGHT,
    paddingHorizontal: MetricsSizes.medium,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.small,
    // The value below keeps its place while the amount shrinks.
    minHeight: layoutHelper.selectSmallScreenWidth(44, 60),
  },
  middle: { flex: 1, minWidth: 0 },
  switch: {
    alignItems: 'center',
    justifyContent: 'center',
    width: BUTTON_SIZE,
    height: BUTTON_SIZE,
    borderRadius: BUTTON_SIZE / 2,
    backgroundColor: Colors.whiteSmoke,
  },
  max: {
    minWidth: BUTTON_SIZE,
    height: BUTTON_SIZE,
    paddingVertical: 0,
    paddingHorizontal: MetricsSizes.tiny,
    borderRadius: BUTTON_SIZE / 2,
  },
  maxText: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.extraTiny },
  amount: { fontFamily: FontFamily.inter.bold },
  light: { color: Colors.white },
  wrong: { color: Colors.errorText },
  zero: { color: Colors.grey },
  worth: { lineHeight: LineHeight.large, color: Colors.grey },
});
