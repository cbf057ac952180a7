import { getChainDisplayName } from '@/components/bridge/CrossChainSegments';
import { ArrowRightIcon } from '@/components/Icons/ArrowRightIcon';
import { TavroIcon } from '@/components/Icons/TavroIcon';
import { DetailRow, DetailRows, DetailText, RecipientRow } from '@/components/payment/DetailRows';
import { ActiveAssetIcon } from '@/components/tokens/ActiveAssetIcon';
import { useTransactionType } from '@/hooks/sendFlow';
import { firstCharToUpper } from '@/lib/firstCharToUpper';
import { getTavroChainName } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import { activeAssetMarketToken, activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { useTranslation } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { Recipient } from '@/types/sendRoutes';

interface Props {
  recipient: Recipient;
  chain: string;
  /** The symbol that the token's own contract returns, if it has been read. */
  contractSymbol?: string;
}

/**
 * Shows the recipient, the token and the chain. A payment to another chain shows both chains, and a move
 * between Tavro chains shows no recipient.
 */
export function TxDetails({ recipient, chain, contractSymbol }: Props) {
  const translate = useTranslation();
  const { symbol } = useSelector(activeAssetTokenSelector);
  const market = useSelector(activeAssetMarketToken);
  // If the explorer's symbol is wrong, its name for the token cannot be trusted either.
  const isSymbolWrong = contractSymbol !== undefined && contractSymbol !== symbol;
  const { isNorvixChain, isNorvixCrossChain, isTavroCrossChain, isCrossChain } = useTransactionType(
    chain,
    recipient,
  );
  const source = getChainDisplayName(isNorvixCrossChain ? NORVIX_CHAIN_NAME : chain);
  const destination = isTavroCrossChain ? getTavroChainName(recipient.acc) : chain;

  return (
    <DetailRows>
      {!isTavroCrossChain && <RecipientRow recipient={recipient} hasAvatar={isNorvixChain} />}
      <DetailRow label={translate('send.token')}>
        <DetailText>{isSymbolWrong ? contractSymbol : market?.name || symbol}</DetailText>
        {appService.wallet.isTavroWallet ? <TavroIcon size={24} /> : <ActiveAssetIcon />}
      </DetailRow>
      <DetailRow label={firstCharToUpper(translate('send.chain'))} wraps>
        <DetailText>{source}</DetailText>
        {isCrossChain && <ArrowRightIcon />}
        {isCrossChain && <DetailText>{destination}</DetailText>}
      </DetailRow>
    </DetailRows>
  );
}
