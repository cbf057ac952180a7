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
      <SingleCodeScanner onCode={onScanQRCode} />
    </ScannerSheet>
  );
}

/**
 * Passes on only the first code. The component is mounted only while the sheet is open, so a new
 * code is accepted whenever the sheet opens again.
 */
function SingleCodeScanner({ onCode }: { onCode: (text: string) => void }) {
  const hasCode = useRef(false);
  const handleCode = useEvent((text: string) => {
    if (hasCode.current) return;
    hasCode.current = true;
    haptics.success();
    onCode(text);
  });
  return <CodeScanner onCode={handleCode} />;
}
