import { ScrollView } from 'react-native';
import { appService } from '@/services/appService';
import { LinkSessionsSection } from './LinkSessionsSection';
import { WcSessionsSection } from './WcSessionsSection';

/** The page with the sites that may send requests to the wallet. */
export function AuthorizationScreen() {
  return (
    <ScrollView>
      {appService.wallet.isNorvixWallet ? <LinkSessionsSection /> : <WcSessionsSection />}
    </ScrollView>
  );
}
