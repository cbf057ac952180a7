import type { StyleProp, ViewStyle } from 'react-native';
import { NotificationBanner } from '@/components/UI/NotificationBanner';
import { hasOtherKeySelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import { useTranslation } from '@/translations/translate';

/** Warns the user before something is sent to a Norvix account that somebody else can empty. */
export function OtherKeyWarning({ style }: { style?: StyleProp<ViewStyle> }) {
  const translate = useTranslation();
  const hasOtherKey = useSelector(hasOtherKeySelector) && appService.wallet.isNorvixWallet;
  if (!hasOtherKey) return null;
  return <NotificationBanner message={translate('descriptions.otherKey')} containerStyle={style} />;
}
