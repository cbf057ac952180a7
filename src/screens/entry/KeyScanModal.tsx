import { useRef } from 'react';
import { CodeScanner } from '@/components/scanner/CodeScanner';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { useEvent } from '@/hooks/useEvent';
import { haptics } from '@/platform/haptics';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { useTranslation } from '@/translations/translate';

interface Props {
  isOpen: boolean;
  onClose: () => void;
  /** Called with the first code only; the camera sees it many times. */
  onScanQRCode: (text: string) => void;
}

const HEIGHT = W_HEIGHT - 2 * STATUSBAR_HEIGHT;

/** Reads a private key from a QR code. */
export function KeyScanModal({ isOpen, onClose, onScanQRCode }: Props) {
  const title = useTranslation()('buttons.scanQRCode');
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onClose}
      label={title}
      header={<SheetHeader title={title} onClose={onClose} isDark />}
      height={HEIGHT}
      hasList
      isDark
    >
      <FirstCode onCode={onScanQRCode} />
    </Sheet>
  );
}

/** Exists only while the sheet is open. */
function FirstCode({ onCode }: { onCode: (text: string) => void }) {
  const isTaken = useRef(false);
  const take = useEvent((text: string) => {
    if (isTaken.current) return;
    isTaken.current = true;
    haptics.success();
    onCode(text);
  });
  return <CodeScanner onCode={take} />;
}
