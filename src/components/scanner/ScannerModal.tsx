import { type Ref, useImperativeHandle, useState } from 'react';
import type { ScannerModalHandle } from '@/hooks/recipients/useQRCodeScanner';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { CodeScanner } from './CodeScanner';
import { ScannerSheet } from './ScannerSheet';
import { useCodeHandler } from './useCodeHandler';

interface Props {
  ref?: Ref<ScannerModalHandle>;
  /** Handles a code, and must close the sheet if the code is valid. No other code is read meanwhile. */
  onScanQRCode: (code: string) => Promise<unknown> | undefined;
}

/** The scanner of forms with an address. The caller must request the permission before `open()`. */
export function ScannerModal({ ref, onScanQRCode }: Props) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  useImperativeHandle(ref, () => ({ open: () => setOpen(true), close: () => setOpen(false) }), []);

  // The camera still reads codes while the sheet slides away.
  const take = useCodeHandler(onScanQRCode, isOpen);

  return (
    <ScannerSheet isOpen={isOpen} onClose={close} height={W_HEIGHT - STATUSBAR_HEIGHT}>
      <CodeScanner onCode={take} />
    </ScannerSheet>
  );
}
