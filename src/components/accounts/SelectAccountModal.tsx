/*
 * Shows the account list in a dark sheet and hands it the close callback, so that the list can
 * close the sheet itself.
 */
import { useState } from 'react';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { W_HEIGHT } from '@/platform/layout/constants';
import { useTranslation } from '@/translations/translate';
import { AccountsListWithAuthButtons } from './AccountsListWithAuthButtons';

interface Props {
  isOpen: boolean;
  onClose: () => void;
}

/** The account switcher. */
export function SelectAccountModal({ isOpen, onClose }: Props) {
  const translate = useTranslation();
  // The list changes this through its setter, and while it is false the sheet is told that it
  // cannot be dismissed.
  const [isClosable, setClosable] = useState(true);
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onClose}
      isDismissable={isClosable}
      topOffset={W_HEIGHT * 0.25}
      label={translate('titles.selectAccount')}
      hasHandle
      isDark
    >
      <AccountsListWithAuthButtons closeModal={onClose} setModalClosable={setClosable} />
    </Sheet>
  );
}
