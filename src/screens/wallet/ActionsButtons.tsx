import { useNavigation } from '@react-navigation/native';
import type { ComponentProps } from 'react';
import { ArrowIcon } from '@/components/Icons/ArrowIcon';
import { ExchangeIcon } from '@/components/Icons/ExchangeIcon';
import { MoneyIcon } from '@/components/Icons/MoneyIcon';
import { usePurchase } from '@/components/purchase/usePurchase';
import { ActionButton } from '@/components/UI/ActionButton';
import { ActionRow } from '@/components/UI/ActionRow';
import { useFocusedTab } from '@/components/UI/tabs/tabsContext';
import { openUrl } from '@/lib/links';
import { WALLET_MAX_SCROLL_DISTANCE } from '@/platform/layout/constants';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { useTranslation } from '@/translations/translate';
import { ETokenActionTypes, type WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { EWalletRoutes } from './walletTabs';

type Action = ComponentProps<typeof ActionButton> & { isShown?: boolean };

/** The buttons for what the user can do with the wallet. */
export function ActionsButtons() {
  const translate = useTranslation();
  const navigation = useNavigation<WalletScreenProps<'WalletMain'>['navigation']>();
  const { isBuySupported, buy, infoSheet } = usePurchase();
  const isNftTab = useFocusedTab() === EWalletRoutes.nfts;

  const { isNorvixWallet, isTavroWallet } = appService.wallet;
  const { NORVIXSWAP_URL } = appService.constants;

  const pickToken = (title: string, actionType: ETokenActionTypes) =>
    navigation.navigate(EScreens.Tokens, { title, actionType });
  const swap = () => {
    if (NORVIXSWAP_URL) openUrl(NORVIXSWAP_URL);
    else pickToken(translate('titles.sourceChain'), ETokenActionTypes.crossChainSwapSource);
  };
  const canSwap = isNorvixWallet ? target !== 'ios' : isTavroWallet;

  const actions: Action[] = [
    {
      title: translate('buttons.send'),
      icon: <ArrowIcon direction="up-right" />,
      onPress: () =>
        isNftTab
          ? navigation.navigate(EScreens.SendNFT)
          : pickToken(translate('buttons.send'), ETokenActionTypes.send),
    },
    {
      title: translate('buttons.receive'),
      icon: <ArrowIcon />,
      onPress: () =>
        isNftTab
          ? navigation.navigate(EScreens.ReceiveNFT)
          : pickToken(translate('titles.receive'), ETokenActionTypes.receive),
    },
    {
      title: translate('buttons.buy'),
      icon: <MoneyIcon />,
      onPress: buy,
      isShown: isBuySupported !== false && !isNftTab,
      isPending: isBuySupported === undefined,
    },
    {
      title: translate(isTavroWallet ? 'buttons.swap.tavro' : 'buttons.swap.norvix'),
      icon: <ExchangeIcon size={16} />,
      onPress: swap,
      isShown: canSwap && !isNftTab,
    },
  ];

  return (
    <>
      <ActionRow collapseDistance={WALLET_MAX_SCROLL_DISTANCE}>
        {actions
          .filter(({ isShown = true }) => isShown)
          .map(({ isShown: _, ...action }) => (
            <ActionButton key={action.title} light {...action} />
          ))}
      </ActionRow>
      {infoSheet}
    </>
  );
}
