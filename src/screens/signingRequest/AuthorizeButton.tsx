import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/UI/Button';
import { currentAppState, onAppStateChange } from '@/platform/device/appState';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { Warning } from './requestKind';
import { VerifyInfoBox } from './VerifyInfoBox';

/**
 * The time for which the button ignores touches. A site chooses when its sheet appears, and a touch
 * that was meant for the tab bar or for the previous request must not sign. The time runs only while
 * the user sees the app, because a sheet can also open in the background.
 */
const IGNORED_TOUCH_MS = 700;

interface Props {
  warning?: Warning;
  /** Whether the fee, which the user has to know, is not shown yet. */
  isWaiting: boolean;
  onPress(): void;
}

export function AuthorizeButton({ warning, isWaiting, onPress }: Props) {
  const translate = useTranslation();
  const [isTouchable, setTouchable] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    function ignoreTouches() {
      clearTimeout(timer);
      setTouchable(false);
      if (currentAppState() === 'background') return;
      timer = setTimeout(() => setTouchable(true), IGNORED_TOUCH_MS);
    }
    ignoreTouches();
    const stopListening = onAppStateChange(ignoreTouches);
    return () => {
      stopListening();
      clearTimeout(timer);
    };
  }, []);

  return (
    <View style={styles.footer} testID="AuthorizeButton_wrapper">
      {warning && <VerifyInfoBox {...warning} />}
      <View>
        <Button
          title={translate('signingRequest.authorize')}
          onPress={onPress}
          disabled={isWaiting}
          textStyle={styles.title}
          testID="AuthorizeButton_button"
        />
        {!isTouchable && <View style={StyleSheet.absoluteFill} collapsable={false} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.medium,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
    backgroundColor: Colors.white,
  },
  title: { fontSize: FontSize.medium },
});
