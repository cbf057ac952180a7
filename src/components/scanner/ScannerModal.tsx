import { type Ref, useImperativeHandle, useState } from 'react';
import type { ScannerModalHandle } from '@/hooks/recipients/useQRCodeScanner';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { CodeScanner } from './CodeScanner';
import { ScannerSheet } from './ScannerSheet';
import { useCodeGate } from './useCodeGate';

interface Props {
  ref?: Ref<ScannerModalHandle>;
  /** No further code is taken until it has finished. It closes the sheet when it is content. */
  onScanQRCode: (code: string) => Promise<unknown> | undefined;
}

/** The camera of the forms that take an address. Ask for the permission before `open()`. */
export function ScannerModal({ ref, onScanQRCode }: Props) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  useImperativeHandle(ref, () => ({ open: () => setOpen(true), close: () => setOpen(false) }), []);

  // The camera goes on while the sheet slides away.
  const take = useCodeGate(onScanQRCode, isOpen);

  return (
    <ScannerSheet isOpen={isOpen} onClose={close} height={W_HEIGHT - STATUSBAR_HEIGHT}>
      <CodeScanner onCode={take} />
    </ScannerSheet>
  );
}
