/*
 * Lets the user choose who receives the staking reward: the wallet's own P-Chain address or one
 * that is typed or scanned. Both cases meet in one address value, which the input shows and the
 * submit step checks. Typing and scanning write to the same state, so a scanned code can still be
 * edited before it is submitted. A valid address goes into the delegation context, and the
 * confirmation step opens.
 */
import { NetworkIDToHRP } from '@libs/tavro-client/networks';
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { ScannerModal } from '@/components/scanner/ScannerModal';
import { StakingStepsHeader } from '@/components/staking/StakingStepsHeader';
import { SegmentedControlComponent } from '@/components/UI/SegmentedControlComponent';
import { TextInput } from '@/components/UI/TextInput';
import { type ScannerModalHandle, useQRCodeScanner } from '@/hooks/recipients/useQRCodeScanner';
import { cleanInput } from '@/lib/visibleText';
import { toast } from '@/services/feedback/toast';
import { isValidPAddress } from '@/services/recipients/tavroAddress';
import { getCurrentTavroChainAddress } from '@/store/account/ownChain';
import { useDispatch } from '@/store/hooks';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ETavroChainsNames } from '@/types/chains';
import type { DelegateScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { useDelegateContext } from './delegateContext';
import { StepPage } from './StepPage';
import { useTavroRepositories } from './useEstimates';

export function AddTavroRewardRecipient({ navigation }: DelegateScreenProps) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { networkID } = useTavroRepositories();
  const [, setContext] = useDelegateContext();
  // Only the TAVRO of the P-Chain can be delegated, so this is the wallet's P-Chain address.
  const [ownAddress] = useState(() => dispatch(getCurrentTavroChainAddress()) ?? '-');
  // Undefined stands for the wallet's own address, while an empty string means that the custom
  // field is open but still blank. The fallback below therefore has to be ?? and not ||, which
  // would put the own address back as soon as the user clears the field.
  const [customAddress, setCustomAddress] = useState<string>();
  const isCustom = customAddress !== undefined;
  const address = customAddress ?? ownAddress;
  const scanner = useRef<ScannerModalHandle>(null);
  const { onScannerPress } = useQRCodeScanner(scanner, ETavroChainsNames.P);

  // The cleaned text is what gets checked and stored, so the context never receives the raw input.
  // Hiding the toasts first removes the error of an earlier attempt, which would otherwise still
  // be visible after a corrected address.
  function submit() {
    const rewardRecipient = cleanInput(address);
    toast.hideAll();
    // The human-readable part of the address depends on the network, so it is looked up by the ID
    // of the connected one. The wallet's own address passes through the same check, including the
    // '-' that replaces a missing one.
    if (!isValidPAddress(rewardRecipient, NetworkIDToHRP[networkID])) {
      toast.error(translate('errors.invalidTavroPChainAddress'));
      return;
    }
    Keyboard.dismiss();
    setContext({ rewardRecipient });
    navigation.navigate(EScreens.TavroStakingConfirm);
  }
  // Setting the code also turns an untouched form into a custom one, because the state is no
  // longer undefined. The code is not checked here but in submit, like typed text.
  async function enterScannedAddress(code: string) {
    setCustomAddress(code);
    scanner.current?.close();
  }

  const ownAddressLabel = translate('titles.useThisWallet');
  return (
    <>
      <StepPage
        buttonTitle={translate('buttons.addRewardAddress')}
        onSubmit={submit}
        disabled={address === ''}
        testID="AddTavroRewardRecipient"
      >
        <StakingStepsHeader testID="AddTavroRewardRecipient" />
        <SegmentedControlComponent
          light
          values={[ownAddressLabel, translate('titles.customAddress')]}
          selectedIndex={isCustom ? 1 : 0}
          onValueChange={(label) => setCustomAddress(label === ownAddressLabel ? undefined : '')}
          style={styles.segments}
        />
        <TextInput
          value={address}
          handleInputChange={setCustomAddress}
          placeholder={translate('titles.staking.rewardAddress')}
          accessibilityLabel={translate('titles.staking.rewardAddress')}
          autoCorrect={false}
          editable={isCustom}
          withScanner
          onScannerPress={onScannerPress}
          wrapperStyle={styles.frame}
          inputStyle={styles.address}
          testID="AddTavroRewardRecipient-Input"
        />
      </StepPage>
      <ScannerModal ref={scanner} onScanQRCode={enterScannedAddress} />
    </>
  );
}

const styles = StyleSheet.create({
  segments: { marginTop: MetricsSizes.medium },
  frame: { marginTop: MetricsSizes.small },
  address: { fontSize: FontSize.small, color: Colors.white },
});
