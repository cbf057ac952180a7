import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossChainSegments } from '@/components/bridge/CrossChainSegments';
import { RecipientSearch } from '@/components/recipients/RecipientSearch';
import { RecipientsList } from '@/components/recipients/RecipientsList';
import { ScannerModal } from '@/components/scanner/ScannerModal';
import { AboveKeyboard } from '@/components/UI/AboveKeyboard';
import { Button } from '@/components/UI/Button';
import { KeyboardDismissWrapper } from '@/components/UI/KeyboardDismissWrapper';
import { SegmentedControlComponent } from '@/components/UI/SegmentedControlComponent';
import { Text } from '@/components/UI/Text';
import { TextInput } from '@/components/UI/TextInput';
import { useCrossChainSegments } from '@/hooks/bridge/useCrossChainSegments';
import { useFetchRecipients } from '@/hooks/recipients/useFetchRecipients';
import { type ScannerModalHandle, useQRCodeScanner } from '@/hooks/recipients/useQRCodeScanner';
import { useRecentRecipients } from '@/hooks/recipients/useRecentRecipients';
import { useEvent } from '@/hooks/useEvent';
import { useStatusBar } from '@/hooks/useStatusBar';
import { getFailureText } from '@/lib/errors';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { exchangesList } from '@/services/recipients/exchanges';
import { readAddress } from '@/services/recipients/readAddress';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { SendScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import type { Recipient } from '@/types/sendRoutes';

const ERecipientType = { Recent: 'Recent', All: 'All', Exchanges: 'Exchanges' } as const;
type ERecipientType = keyof typeof ERecipientType;
const { Recent, All, Exchanges } = ERecipientType;

const tabLabels = { Recent: 'recent', All: 'send.all', Exchanges: 'send.exchanges' } as const;

/** The first step of a payment: the recipient and the chain. */
export function AddRecipientScreen({ navigation }: SendScreenProps<'AddTokenRecipient'>) {
  useStatusBar('light-content');
  const translate = useTranslation();
  const [query, setQuery] = useState('');
  const [address, setAddress] = useState('');
  const [addressError, setAddressError] = useState<string>();
  const [chosenTab, setTab] = useState<ERecipientType>(Recent);

  const { segments, activeSegmentKey: chain, ...bridge } = useCrossChainSegments();
  const { recentRecipients, isRecentRecipientsLoading } = useRecentRecipients(chain);
  const withLocalSuggestions = true;
  const search = useFetchRecipients(withLocalSuggestions);
  const scanner = useRef<ScannerModalHandle>(null);
  const { onScannerPress, processQRCodeValue } = useQRCodeScanner(scanner, chain);

  const isNorvix = chain === NORVIX_CHAIN_NAME;
  const tabs: ERecipientType[] = isNorvix ? [Recent, All, Exchanges] : [Recent, All];
  const tab = tabs.includes(chosenTab) ? chosenTab : Recent;
  const lists = {
    Recent: recentRecipients,
    All: isNorvix ? search.recipients : [],
    Exchanges: exchangesList,
  };
  const isCheckingKyc = bridge.isCheckTier2KYCLoading;
  const searchError = tab === All ? search.searchError : undefined;

  function switchChainAndVerify(key: string) {
    // An address of one chain can look valid on another, where the money would be lost.
    if (key !== chain) setAddress('');
    bridge.setActiveSegmentKey(key);
    setAddressError(undefined);
    bridge.checkTier2KYCVerified();
  }

  const navigateIfStillWanted = useEvent(
    ({ acc, name, verified, avatar }: Recipient, chainOfRecipient: string) => {
      // The user may have chosen another chain while the account was being looked up.
      if (isCheckingKyc || chainOfRecipient !== chain || !navigation.isFocused()) return;
      navigation.navigate(EScreens.SelectAmount, {
        chain,
        recipient: { acc, name, verified, avatar },
      });
    },
  );
  const navigateToSelectAmount = (recipient: Recipient) => navigateIfStillWanted(recipient, chain);

  const chooseRow = useEvent((recipient: Recipient) =>
    tab === All
      ? search.chooseRecipient(recipient, navigateToSelectAmount)
      : navigateToSelectAmount(recipient),
  );

  const canProceed = address.trim() !== '' && !addressError && !isCheckingKyc;
  function proceed() {
    if (!canProceed) return;
    try {
      navigateToSelectAmount({ acc: readAddress(address, chain) });
    } catch (error) {
      setAddressError(getFailureText(error));
    }
  }

  return (
    <KeyboardDismissWrapper>
      <AboveKeyboard testID="AddRecipient-wrapper">
        <View style={styles.controls}>
          <Text style={styles.title}>{translate('titles.selectNetwork')}</Text>
          <CrossChainSegments
            segments={segments}
            activeSegmentKey={chain}
            onSegmentChange={switchChainAndVerify}
          />
          <SegmentedControlComponent
            // With another number of tabs, a new control is created. In the old one, the selection
            // would slide in from a tab that is gone.
            key={tabs.length}
            values={tabs}
            labels={tabs.map((name) => translate(tabLabels[name]))}
            selectedIndex={tabs.indexOf(tab)}
            onValueChange={(value) => setTab(value as ERecipientType)}
          />
        </View>
        {isNorvix && tab !== Exchanges && (
          <RecipientSearch
            value={query}
            onChangeText={(text) => {
              setTab(All);
              setQuery(text);
              search.fetchRecipients(text);
            }}
            onScannerPress={onScannerPress}
            error={searchError}
          />
        )}
        {!isNorvix && (
          <View style={styles.address}>
            <Text style={styles.title}>{translate('titles.enterAddress')}</Text>
            <TextInput
              value={address}
              handleInputChange={(text) => {
                setTab(All);
                setAddressError(undefined);
                setAddress(text);
              }}
              onSubmitHandler={proceed}
              placeholder={`${chain} ${translate('address')}`}
              errorMessages={addressError}
              autoCorrect={false}
              returnKeyType="next"
              onLight
              withScanner
              onScannerPress={() => isCheckingKyc || onScannerPress()}
              wrapperStyle={styles.field}
              accessibilityLabel={translate('titles.enterAddress')}
              testID="AddRecipient-Address-Input"
            />
          </View>
        )}
        <RecipientsList
          recipients={lists[tab]}
          isFetching={isRecentRecipientsLoading || search.isRecipientsFetching || isCheckingKyc}
          chain={chain}
          hint={isNorvix && !searchError ? translate('send.findRecipient') : undefined}
          onRecipientPress={chooseRow}
        />
        {!isNorvix && (
          <Button
            title={translate('titles.staking.selectAmount')}
            onPress={proceed}
            disabled={!canProceed}
            style={styles.proceed}
          />
        )}
        <ScannerModal
          ref={scanner}
          onScanQRCode={(code) => processQRCodeValue(code, navigateToSelectAmount)}
        />
      </AboveKeyboard>
    </KeyboardDismissWrapper>
  );
}

const styles = StyleSheet.create({
  controls: {
    gap: MetricsSizes.small,
    margin: MetricsSizes.medium,
    marginBottom: MetricsSizes.regular,
  },
  title: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.tiny,
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: Colors.grey,
  },
  address: { marginTop: MetricsSizes.tiny, marginHorizontal: MetricsSizes.medium },
  field: { marginTop: MetricsSizes.small, marginBottom: MetricsSizes.small },
  proceed: {
    marginTop: MetricsSizes.small,
    marginHorizontal: MetricsSizes.medium,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
});
