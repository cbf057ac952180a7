import { useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { RecipientSearch } from '@/components/recipients/RecipientSearch';
import { RecipientsList } from '@/components/recipients/RecipientsList';
import { ScannerModal } from '@/components/scanner/ScannerModal';
import { KeyboardDismissWrapper } from '@/components/UI/KeyboardDismissWrapper';
import { useFetchRecipients } from '@/hooks/recipients/useFetchRecipients';
import { type ScannerModalHandle, useQRCodeScanner } from '@/hooks/recipients/useQRCodeScanner';
import { useEvent } from '@/hooks/useEvent';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { SendNFTScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import type { Recipient } from '@/types/sendRoutes';
import { useSelection } from './selection';

export function AddNFTRecipientScreen({ navigation }: SendNFTScreenProps<'AddNFTRecipient'>) {
  const translate = useTranslation();
  const title = translate('titles.sendItems.item', { count: useSelection().selectedNFTs.length });
  useLayoutEffect(() => navigation.setOptions({ title }), [navigation, title]);

  const [query, setQuery] = useState('');
  const search = useFetchRecipients();
  const scanner = useRef<ScannerModalHandle>(null);
  const { onScannerPress, processQRCodeValue } = useQRCodeScanner(scanner);
  const openConfirmation = useEvent((recipient: Recipient) => {
    if (navigation.isFocused()) navigation.navigate(EScreens.ConfirmSendingNFT, { recipient });
  });

  return (
    <KeyboardDismissWrapper>
      <View style={styles.screen} testID="AddNFTRecipient-wrapper">
        <RecipientSearch
          value={query}
          onChangeText={(text) => {
            setQuery(text);
            search.fetchRecipients(text);
          }}
          onScannerPress={onScannerPress}
          error={search.searchError}
          scannerTestID="AddNFTRecipient-ScannerButton"
        />
        <RecipientsList
          recipients={search.recipients}
          isFetching={search.isRecipientsFetching}
          chain={NORVIX_CHAIN_NAME}
          hint={search.searchError ? undefined : translate('send.findRecipient')}
          onRecipientPress={(recipient) => search.chooseRecipient(recipient, openConfirmation)}
        />
        <ScannerModal
          ref={scanner}
          onScanQRCode={(code) => processQRCodeValue(code, openConfirmation)}
        />
      </View>
    </KeyboardDismissWrapper>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, paddingTop: MetricsSizes.medium } });
