import { ExploreIcon } from '@/components/Icons/ExploreIcon';
import { EyeIcon } from '@/components/Icons/EyeIcon';
import { EyeSlashIcon } from '@/components/Icons/EyeSlashIcon';
import { MenuIcon } from '@/components/Icons/MenuIcon';
import { ContextMenu } from '@/components/UI/menu/ContextMenu';
import { EIconTypes, getIconConfig, iOSSymbols } from '@/components/UI/menu/iconConfig';
import { openUrl } from '@/lib/links';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { getWalletAddress } from '@/store/account/walletSessions';
import { useDispatch } from '@/store/hooks';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  isZeroBalanceHidden: boolean;
  /** Hides or shows the tokens without a balance. */
  toggleZeroBalance: (isHidden: boolean) => void;
}

const ICON_SIZE = 19;
const menu = { width: 265, opacity: 1 };
const symbol = (name: keyof typeof iOSSymbols) =>
  getIconConfig(EIconTypes.system, iOSSymbols[name]);
// On iPhones the icon shows what a press will do, elsewhere what is the case now.
const icons =
  target === 'ios'
    ? { explorer: symbol('safari'), show: symbol('eye'), hide: symbol('eyeSlash') }
    : {
        explorer: <ExploreIcon size={ICON_SIZE} />,
        show: <EyeSlashIcon size={ICON_SIZE} />,
        hide: <EyeIcon size={ICON_SIZE} />,
      };

export function WalletMenu({ isZeroBalanceHidden, toggleZeroBalance }: Props) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { TAVROSCAN_ACCOUNT_URL, EXPLORER_ACCOUNT_URL } = appService.constants;
  return (
    <ContextMenu
      optionsWrapperStyle={menu}
      accessibilityLabel={translate('titles.preferences')}
      buttonContent={<MenuIcon color={Colors.philippineSilver} />}
      itemsList={[
        {
          title: translate('buttons.viewOnExplorer'),
          icon: icons.explorer,
          onPress: () =>
            openUrl((TAVROSCAN_ACCOUNT_URL ?? EXPLORER_ACCOUNT_URL) + dispatch(getWalletAddress())),
        },
        {
          title: translate(`buttons.${isZeroBalanceHidden ? 'show' : 'hide'}BalanceTokens`),
          icon: isZeroBalanceHidden ? icons.show : icons.hide,
          onPress: () => toggleZeroBalance(!isZeroBalanceHidden),
        },
      ]}
    />
  );
}
