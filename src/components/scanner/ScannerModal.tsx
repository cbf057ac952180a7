import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import type { ScannerModalHandle } from '@/hooks/recipients/useQRCodeScanner';
import { useThrottle } from '@/hooks/useThrottle';
import { haptics } from '@/platform/haptics';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { SCANNER_THROTTLE } from '@/repositories/constants';
import { useTranslation } from '@/translations/translate';
import { CodeScanner } from './CodeScanner';

interface Props {
  ref?: Ref<ScannerModalHandle>;
  /** No further code is taken until it has finished. It closes the sheet when it is content. */
  onScanQRCode: (code: string) => Promise<unknown> | undefined;
}

/** The camera of the forms that take an address. Ask for the permission before `open()`. */
export function ScannerModal({ ref, onScanQRCode }: Props) {
  const title = useTranslation()('buttons.scanQRCode');
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  useImperativeHandle(ref, () => ({ open: () => setOpen(true), close: () => setOpen(false) }), []);

  const isBusy = useRef(false);
  const take = useThrottle(async (code: string) => {
    // The camera goes on while the sheet slides away.
    if (isBusy.current || !isOpen) return;
    isBusy.current = true;
    haptics.success();
    try {
      await onScanQRCode(code);
    } catch (error) {
      debug.error('A scanned code was not handled', error);
    } finally {
      isBusy.current = false;
    }
  }, SCANNER_THROTTLE);

  return (
    <Sheet
      isOpen={isOpen}
      onClose={close}
      label={title}
      header={<SheetHeader title={title} onClose={close} isDark />}
      height={W_HEIGHT - STATUSBAR_HEIGHT}
      hasList
      isDark
    >
      <CodeScanner onCode={take} />
    </Sheet>
  );
}
