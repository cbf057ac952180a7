import type { ReactNode } from 'react';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { useTranslation } from '@/translations/translate';

interface Props {
  isOpen: boolean;
  onClose: () => void;
  height: number;
  /** A `CodeScanner`. It exists only while the sheet is in view. */
  children: ReactNode;
}

/** The dark sheet in which a form's camera runs. */
export function ScannerSheet(props: Props) {
  const title = useTranslation()('buttons.scanQRCode');
  const header = <SheetHeader title={title} onClose={props.onClose} isDark />;
  return <Sheet {...props} label={title} header={header} hasList isDark />;
}
