import { useAppStateChange } from '@/hooks/useAppStateChange';
import { SplashScreen } from '@/screens/splash/SplashScreen';
import { useSignUpTermsReport, useTermsCheck } from '@/screens/terms/useTermsCheck';
import { getCleverTap } from '@/services/reporting/push';
import { lazyOverlay } from '../lazyScreen';

const AcceptNewTermsModal = lazyOverlay(
  async () => (await import('@/screens/terms/AcceptNewTermsModal')).AcceptNewTermsModal,
);

/**
 * Asks the signed-in account to accept new terms. After a sign-up, it shows the splash screen while the
 * account logs in to the identity service to report its acceptance. Also turns push notifications on or
 * off if their permission has changed while the app was in the background.
 */
export function TermsGate() {
  const isSigning = useSignUpTermsReport();
  const { actor, mustAccept, onAccepted } = useTermsCheck();
  useAppStateChange(() => getCleverTap()?.togglePushNotificationsBasedOnPermissions());
  if (isSigning) return <SplashScreen />;
  return mustAccept && <AcceptNewTermsModal key={actor} onAccepted={onAccepted} />;
}
