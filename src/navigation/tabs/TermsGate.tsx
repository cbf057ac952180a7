import { useAppStateChange } from '@/hooks/useAppStateChange';
import { SplashScreen } from '@/screens/splash/SplashScreen';
import { usePendingTerms, useTermsCheck } from '@/screens/terms/useTermsCheck';
import { getCleverTap } from '@/services/reporting/push';
import { lazyOverlay } from '../lazyScreen';

const AcceptNewTermsModal = lazyOverlay(
  async () => (await import('@/screens/terms/AcceptNewTermsModal')).AcceptNewTermsModal,
);

/**
 * Asks the signed-in account to accept new terms, and keeps its consent to push notifications
 * current.
 */
export function TermsGate() {
  const isSigning = usePendingTerms();
  const { actor, mustAccept, onAccepted } = useTermsCheck();
  useAppStateChange(() => getCleverTap()?.togglePushNotificationsBasedOnPermissions());
  if (isSigning) return <SplashScreen />;
  return mustAccept && <AcceptNewTermsModal key={actor} onAccepted={onAccepted} />;
}
