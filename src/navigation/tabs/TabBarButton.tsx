import type { BottomTabBarButtonProps } from '@react-navigation/bottom-tabs';
import { PlatformPressable } from '@react-navigation/elements';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { toast } from '@/services/feedback/toast';
import { useSelector } from '@/store/hooks';
import { translate } from '@/translations/translate';

/**
 * A tab button of the web build. It opens nothing until one of the account's keys has been chosen.
 */
export function TabBarButton({ onPress, ...props }: BottomTabBarButtonProps) {
  const hasKey = useSelector((state) => Boolean(currentAuthSelector(state)?.selectedWaKey));
  return (
    <PlatformPressable
      {...props}
      onPress={(event) => {
        if (hasKey) return onPress?.(event);
        event.preventDefault();
        toast.error(translate('descriptions.defaultSelectedKey'));
      }}
    />
  );
}
