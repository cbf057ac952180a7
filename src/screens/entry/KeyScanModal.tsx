import { useRef } from 'react';
import { CodeScanner } from '@/components/scanner/CodeScanner';
import { ScannerSheet } from '@/components/scanner/ScannerSheet';
import { useEvent } from '@/hooks/useEvent';
import { haptics } from '@/platform/device/haptics';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';

interface Props {
  isOpen: boolean;
  onClose: () => void;
  /** Receives the first code only, although the camera reads it many times. */
  onScanQRCode: (text: string) => void;
}

const HEIGHT = W_HEIGHT - 2 * STATUSBAR_HEIGHT;

/** Reads a private key from a QR code. */
export function KeyScanModal({ isOpen, onClose, onScanQRCode }: Props) {
  return (
    <ScannerSheet isOpen={isOpen} onClose={onClose} height={HEIGHT}>
      <FirstCode onCode={onScanQRCode} />
    </ScannerSheet>
  );
}

/**
 * Passes on one code. The component is mounted only while the sheet is open, so each opening
 * accepts a new one.
 */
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
