import { DarkPaymentResult } from '@/components/payment/PaymentResult';
import { useDispatch } from '@/store/hooks';
import { loadNFTCollections, loadNFTInventory } from '@/store/nft/operations';
import { loadMarketsAndAssets } from '@/store/tokens/operations';
import { useTranslation } from '@/translations/translate';
import type { SendNFTScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

export function Result({ route, navigation }: SendNFTScreenProps<'SendingNFTResult'>) {
  const translate = useTranslation();
  const dispatch = useDispatch();

  function close() {
    // The button can be pressed again while the screen closes.
    if (!navigation.isFocused()) return;
    for (const load of [loadMarketsAndAssets, loadNFTCollections, loadNFTInventory]) {
      dispatch(load());
    }
    navigation.popTo(EScreens.WalletMain);
  }

  return (
    <DarkPaymentResult
      title={translate('titles.success')}
      text={route.params.title}
      onLeave={close}
      buttonTitle={translate('buttons.close')}
    />
  );
}
