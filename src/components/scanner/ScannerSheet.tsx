import type { ReactNode } from 'react';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { useTranslation } from '@/translations/translate';

interface Props {
  isOpen: boolean;
  onClose: () => void;
  height: number;
  /** The `CodeScanner`, which is mounted only while the sheet is visible. */
  children: ReactNode;
}

/** The dark sheet that contains the scanner of a form. */
export function ScannerSheet(props: Props) {
  const title = useTranslation()('buttons.scanQRCode');
  const header = <SheetHeader title={title} onClose={props.onClose} isDark />;
  return <Sheet {...props} label={title} header={header} withoutScrollView isDark />;
}
