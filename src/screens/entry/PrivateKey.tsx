import { useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { SecretInput } from '@/components/accounts/SecretInput';
import { ScannerIcon } from '@/components/Icons/ScannerIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { TabScrollView } from '@/components/UI/tabs/TabLists';
import { usePermission } from '@/hooks/usePermission';
import { target } from '@/platform/target';
import type { TypedKeyAdvice } from '@/services/keys/typedKeyAdvice';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { EWelcomeBackTabs } from '@/types/enums';
import { KeyScanModal } from './KeyScanModal';

interface Props {
  privateKey: string;
  handleInputPrivateKey: (text: string) => void;
  onSubmitHandler: (tab: EWelcomeBackTabs) => void;
  errorMessages: string | null;
  advice?: TypedKeyAdvice;
}

export function PrivateKey(props: Props) {
  const translate = useTranslation();
  const { camera } = usePermission();
  const [isScanning, setScanning] = useState(false);
  const scan = () => {
    Keyboard.dismiss();
    camera.checkWithRequest(
      () => {}, // Without the camera the user can still type the key.
      () => setScanning(true),
    );
  };
  const handleCode = (text: string) => {
    props.handleInputPrivateKey(text.trim());
    setScanning(false);
  };
  return (
    <TabScrollView bounces={false} keyboardShouldPersistTaps="handled">
      <SecretInput
        value={props.privateKey}
        onChange={props.handleInputPrivateKey}
        onSubmit={() => props.onSubmitHandler(EWelcomeBackTabs.PrivateKey)}
        placeholder={translate('placeholders.privateKey')}
        errorMessage={props.errorMessages}
        advice={props.advice}
        testID="WelcomeBack-TextInput"
      />
      {target !== 'web' && (
        <>
          <ButtonIcon
            icon={<ScannerIcon color={Colors.white} />}
            text={translate('buttons.scanQRCode')}
            textStyle={styles.scanText}
            onPress={scan}
            style={styles.scan}
          />
          <KeyScanModal
            isOpen={isScanning}
            onClose={() => setScanning(false)}
            onScanQRCode={handleCode}
          />
        </>
      )}
    </TabScrollView>
  );
}

const styles = StyleSheet.create({
  scan: {
    flexDirection: 'row-reverse',
    alignItems: 'center',
    alignSelf: 'center',
    gap: MetricsSizes.small,
    marginTop: MetricsSizes.large,
  },
  scanText: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    color: Colors.white,
  },
});
