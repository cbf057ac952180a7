import { type ReactNode, useMemo, useState } from 'react';
import { usePermission } from '@/hooks/usePermission';
import { TabNavigatorContext } from '@/hooks/useTabNavigatorContext';
import { target } from '@/platform/target';
import { lazyOverlay } from '../lazyScreen';

const InviteFriendsModal = lazyOverlay(
  async () => (await import('@/screens/invitations/InviteFriendsModal')).InviteFriendsModal,
);

/** Lets the screens inside it open the invitation sheet, which the web build does not have. */
export function InviteFriendsProvider({ children }: { children: ReactNode }) {
  const { contacts } = usePermission();
  const [isOpen, setOpen] = useState(false);
  const context = useMemo(() => {
    const onDenied = () => {};
    const onGranted = () => setOpen(true);
    const openInviteFriendsModal = () => contacts.checkWithRequest(onDenied, onGranted);
    return target === 'web' ? {} : { openInviteFriendsModal };
  }, [contacts]);
  return (
    <TabNavigatorContext value={context}>
      {children}
      {isOpen && <InviteFriendsModal onClosed={() => setOpen(false)} />}
    </TabNavigatorContext>
  );
}
