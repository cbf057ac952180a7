/*
 * Shows a sheet that explains buying tokens and lets the user cancel or continue. Both buttons go
 * through `close`, which saves the checkbox's choice, remembers which button was pressed and asks
 * the parent to close the sheet. Once the sheet reports that it has closed, `onClosed` calls
 * `onContinue` if that was the choice. The next step therefore starts after this sheet is gone,
 * not while it is still closing.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { OtherKeyWarning } from '@/components/accounts/OtherKeyWarning';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Checkbox } from '@/components/UI/Checkbox';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { Text } from '@/components/UI/Text';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { appService } from '@/services/appService';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  isOpen: boolean;
  /**
   * The parent must set `isOpen` to false here, since the component does not hold that state
   * itself.
   */
  onClose: () => void;
  /** Called when the sheet has closed after a press on "Continue". */
  onContinue?: () => void;
}

/** Explains how to buy tokens. The user can choose not to see this sheet again. */
export function TavroPayInfoModal({ isOpen, onClose, onContinue }: Props) {
  const translate = useTranslation();
  // Ticking the box changes only this state. The setting is written when a button is pressed.
  const [dontShowAgain, setDontShowAgain] = useState(false);
  // Carries the choice from the press to the later `onClosed` call, which receives no argument
  // that tells the buttons apart.
  const [willContinue, setWillContinue] = useState(false);

  const close = (shouldContinue: boolean) => {
    // Cancel saves the choice too. An unticked box writes nothing, so it never resets a setting
    // stored earlier.
    if (dontShowAgain) appService.settingsManager.setTavroPayInfoModalHidden(true);
    setWillContinue(shouldContinue);
    // When the sheet itself asks to close, it calls `onClose` directly, so nothing is saved and
    // `willContinue` stays false.
    onClose();
  };
  const onClosed = () => {
    if (willContinue) onContinue?.();
    // Without this reset, a later closing that bypasses `close` would continue because of the
    // earlier press.
    setWillContinue(false);
  };
  const title = translate('titles.tavroPayInfoModal');
  return (
    <Sheet isOpen={isOpen} onClose={onClose} onClosed={onClosed} label={title} hasHandle>
      <View style={styles.content}>
        <Text role="heading" style={styles.title} testID="TavroPayInfoModal-Title">
          {title}
        </Text>
        <Text style={styles.description} testID="TavroPayInfoModal-Description">
          {translate('descriptions.tavroPayInfoModal')}
        </Text>
        <OtherKeyWarning style={styles.warning} />
        <Checkbox
          title={translate('descriptions.dontShowAgain')}
          isChecked={dontShowAgain}
          onPress={() => setDontShowAgain(!dontShowAgain)}
        />
        <View style={styles.buttons}>
          <Button
            title={translate('buttons.cancel')}
            theme={EButtonTheme.darkOutline}
            onPress={() => close(false)}
            style={styles.button}
            testID="TavroPayInfoModal-CancelButton"
          />
          <Button
            title={translate('buttons.continue')}
            onPress={() => close(true)}
            style={styles.button}
            testID="TavroPayInfoModal-ContinueButton"
          />
        </View>
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  content: {
    paddingTop: MetricsSizes.extraLarge,
    paddingHorizontal: MetricsSizes.medium,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.black,
  },
  description: {
    marginTop: MetricsSizes.small,
    marginBottom: MetricsSizes.medium,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.gray52,
  },
  warning: { marginBottom: MetricsSizes.medium },
  buttons: { flexDirection: 'row', gap: MetricsSizes.regular, marginTop: MetricsSizes.large },
  button: { flex: 1, paddingHorizontal: MetricsSizes.small },
});
