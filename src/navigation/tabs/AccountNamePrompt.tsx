import { useState } from 'react';
import { useAppContext } from '@/hooks/useAppContext';
import { signingRequestDataSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import type { AuthRecord } from '@/types/accounts';
import { lazyOverlay } from '../lazyScreen';

const EnterAccountNameModal = lazyOverlay(
  async () => (await import('@/components/accounts/EnterAccountNameModal')).EnterAccountNameModal,
);

const lacksName = ({ keys, name, shouldNotAskAccountName }: AuthRecord = {}): boolean =>
  !appService.wallet.isNorvixWallet && Boolean(keys?.[0]) && !name && !shouldNotAskAccountName;

/** Asks for the account's name when the tabs open, but not again after a switch of account. */
export function AccountNamePrompt() {
  const [isWanted, setWanted] = useState(lacksName(useSelector(currentAuthSelector)));
  // The prompt would cover the PIN screen that belongs to a site's request. It is shown at the next
  // start instead.
  if (useMainContextSelector(signingRequestDataSelector) && isWanted) setWanted(false);
  // The prompt waits until the splash screen has disappeared: otherwise the phone's keyboard would
  // cover that screen.
  const { isDataLoaded } = useAppContext();
  return isWanted && isDataLoaded && <EnterAccountNameModal />;
}
