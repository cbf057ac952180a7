import { AssetToken } from '@/components/tokens/AssetToken';
import { keyOfAsset } from '@/components/tokens/shownAssets';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { useEvent } from '@/hooks/useEvent';
import { BOTTOM_INSET, STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import { activeAssetTokenBaseSelector, enabledCoinsSelector } from '@/store/selectors/activeAsset';
import { assetsTokensSelector } from '@/store/selectors/assets';
import { isSameCoins, isSameTokens } from '@/store/selectors/tokenIdentity';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { useTranslation } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';

interface Props {
  /** The key of the recipient's chain. */
  chain: string;
  isOpen: boolean;
  onClose: () => void;
  /** Runs after the chosen token has become the active asset. */
  onTokenSelect: () => void;
}

/** Lists the tokens that can be sent to the same recipient. */
export function SelectTokenModal({ chain, isOpen, onClose, onTokenSelect }: Props) {
  const title = useTranslation()('send.tokens');
  const select = useEvent(() => {
    onTokenSelect();
    onClose();
  });
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onClose}
      label={title}
      header={<SheetHeader title={title} onClose={onClose} closeButtonSide="left" />}
      height={W_HEIGHT - STATUSBAR_HEIGHT}
      withoutScrollView
    >
      <Tokens chain={chain} onSelect={select} />
    </Sheet>
  );
}

function Tokens({ chain, onSelect }: { chain: string; onSelect: () => void }) {
  const tokens = useSelector(assetsTokensSelector);
  const coins = useSelector(enabledCoinsSelector);
  const active = useSelector(activeAssetTokenBaseSelector);

  function isOffered(token: WalletAsset): boolean {
    if (appService.wallet.isEVMWallet) return !isSameTokens(token, active);
    if (chain === NORVIX_CHAIN_NAME) return true;
    const coin = coins.find((enabledCoin) => isSameCoins(enabledCoin, token));
    return Boolean(coin?.allowBridge && coin.wallets.some((wallet) => wallet.chain === chain));
  }

  return (
    <SheetList
      data={tokens.filter(isOffered)}
      keyExtractor={keyOfAsset}
      renderItem={({ item }) => <AssetToken token={item} afterPressCallback={onSelect} />}
      contentContainerStyle={{ paddingBottom: BOTTOM_INSET }}
    />
  );
}
