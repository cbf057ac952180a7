import { type Ref, useImperativeHandle, useState } from 'react';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import type { ScannerModalHandle } from '@/hooks/recipients/useQRCodeScanner';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { useTranslation } from '@/translations/translate';
import { CodeScanner } from './CodeScanner';
import { useCodeGate } from './useCodeGate';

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

  // The camera goes on while the sheet slides away.
  const take = useCodeGate(onScanQRCode, isOpen);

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
