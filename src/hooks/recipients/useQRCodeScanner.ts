/*
 * Guards the way from a press to a recipient. The scanner opens only if the bridge to the chain is
 * not refused and the camera is permitted. A scanned code is looked up in the store's operations
 * for Norvix, while for another chain it is only read as an address. Failures of either kind end
 * in the same dialog.
 */
import type { RefObject } from 'react';
import { Keyboard } from 'react-native';
import { getFailureText } from '@/lib/errors';
import { inform } from '@/services/feedback/inform';
import { readAddress } from '@/services/recipients/readAddress';
import { useDispatch } from '@/store/hooks';
import { retrieveRecipientData } from '@/store/recipients/operations';
import { translate } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { Recipient } from '@/types/sendRoutes';
import { reportIfBridgeRefused } from '../bridge/reportIfBridgeRefused';
import { useEvent } from '../useEvent';
import { useIsMounted } from '../useIsMounted';
import { usePermission } from '../usePermission';

export interface ScannerModalHandle {
  open(): void;
  close(): void;
}

/** Opens a `ScannerModal` and turns the scanned codes into recipients on the given chain. */
export function useQRCodeScanner(
  scanner: RefObject<ScannerModalHandle | null>,
  chain: string = NORVIX_CHAIN_NAME,
) {
  const dispatch = useDispatch();
  const { camera } = usePermission();
  const isMounted = useIsMounted();

  const onScannerPress = useEvent(() => {
    Keyboard.dismiss();
    // Comes before the camera check, so a refused user is not asked for a permission.
    if (reportIfBridgeRefused(chain)) return;
    const onDenied = () => {};
    camera.checkWithRequest(onDenied, () => scanner.current?.open());
  });

  /**
   * After an invalid code the scanner stays open. The promise resolves when the user has closed the
   * dialog with the reason.
   */
  const processQRCodeValue = useEvent(
    async (code: string, onRecipient: (recipient: Recipient) => void) => {
      try {
        const recipient =
          chain === NORVIX_CHAIN_NAME
            ? await dispatch(retrieveRecipientData(code))
            : { acc: readAddress(code, chain) };
        // The screen may have gone during the lookup, and then the recipient is dropped.
        if (!isMounted()) return;
        // Runs before the scanner closes, so an error thrown here also leads to the dialog and
        // leaves the scanner open.
        onRecipient(recipient);
        scanner.current?.close();
      } catch (error) {
        await inform(translate('error'), getFailureText(error));
      }
    },
  );

  return { onScannerPress, processQRCodeValue };
}
