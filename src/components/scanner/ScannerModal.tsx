import { type Ref, useImperativeHandle, useState } from 'react';
import type { ScannerModalHandle } from '@/hooks/recipients/useQRCodeScanner';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { CodeScanner } from './CodeScanner';
import { ScannerSheet } from './ScannerSheet';
import { useCodeHandler } from './useCodeHandler';

interface Props {
  ref?: Ref<ScannerModalHandle>;
  /** Must close the sheet if the code is valid. No other code is read until the returned promise has settled. */
  onScanQRCode: (code: string) => Promise<unknown> | undefined;
}

/** The scanner for address fields. The caller must request the camera permission before it calls `open()`. */
export function ScannerModal({ ref, onScanQRCode }: Props) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  useImperativeHandle(ref, () => ({ open: () => setOpen(true), close: () => setOpen(false) }), []);

  // The camera still reads codes during the closing animation, so codes count only while the sheet is open.
  const onCode = useCodeHandler(onScanQRCode, isOpen);

  return (
    <ScannerSheet isOpen={isOpen} onClose={close} height={W_HEIGHT - STATUSBAR_HEIGHT}>
      <CodeScanner onCode={onCode} />
    </ScannerSheet>
  );
}
