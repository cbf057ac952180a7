import { ScrollView } from 'react-native';
import { useStatusBar } from '@/hooks/useStatusBar';
import { appService } from '@/services/appService';
import { LinkSessionsSection } from './LinkSessionsSection';
import { WcSessionsSection } from './WcSessionsSection';

/** The page with the sites that may send requests to the wallet. */
export function AuthorizationScreen() {
  // The status bar lies on the black header of the settings.
  useStatusBar('light-content');
  return (
    <ScrollView>
      {appService.wallet.isNorvixWallet ? <LinkSessionsSection /> : <WcSessionsSection />}
    </ScrollView>
  );
}
