import { isEVMChain, isNorvixChain } from '@/services/networks/chainFamilies';
import { EVM_CHAINS_CONFIGS } from '@/services/networks/evmChains';
import type { AssetId } from '@/store/activeAsset/state';
import { translate } from '@/translations/translate';
import {
  type ChainName,
  ETavroChains,
  ETH_MAINNET_DISPLAY_NAME,
  NORVIX_CHAIN_NAME,
  NVX_CONTRACT,
  NVX_SYMBOL,
  OPTIMISM_DISPLAY_NAME,
  OPTIMISM_TESTNET_DISPLAY_NAME,
  SEPOLIA_CHAIN_DISPLAY_NAME,
  TAVRO_MAINNET_DISPLAY_NAME,
  TAVRO_SYMBOL,
  TAVROL2_MAINNET_DISPLAY_NAME,
} from '@/types/chains';
import {
  anyURLRegex,
  ethAddressRegex,
  nvxActorRegex,
  PSRUriRegex,
  tavroXAddressRegex,
  walletConnectProtocolRegex,
} from '@/types/patterns';

/** What a scanned code means for the current network. */
export type CodeMeaning =
  | { kind: 'webLink' | 'signingLink' | 'pairing' }
  /** `chain` is the chain's name in the send flow. */
  | { kind: 'recipient'; asset: AssetId; chain: string }
  | { kind: 'refused'; reason: string };

const EVM_NETWORKS = [
  TAVRO_MAINNET_DISPLAY_NAME,
  TAVROL2_MAINNET_DISPLAY_NAME,
  ETH_MAINNET_DISPLAY_NAME,
  SEPOLIA_CHAIN_DISPLAY_NAME,
  OPTIMISM_DISPLAY_NAME,
  OPTIMISM_TESTNET_DISPLAY_NAME,
];

const onlyOn = (...networks: string[]): CodeMeaning => ({
  kind: 'refused',
  reason: translate('errors.onlySupportedOnChains', {
    chainList: networks.join(', '),
    count: networks.length,
  }),
});

const onTavro = (chain: ETavroChains): CodeMeaning => ({
  kind: 'recipient',
  asset: { symbol: TAVRO_SYMBOL, chain },
  chain,
});

/**
 * Interprets a scanned code. `richest` is the Norvix token preselected for a payment to a scanned
 * account.
 */
export function readCode(code: string, network: ChainName, richest?: AssetId): CodeMeaning {
  if (anyURLRegex.test(code)) return { kind: 'webLink' };
  if (isNorvixChain(network)) return readOnNorvix(code, richest);
  if (walletConnectProtocolRegex.test(code)) return { kind: 'pairing' };
  if (tavroXAddressRegex.test(code)) {
    return isEVMChain(network) ? onlyOn(TAVRO_MAINNET_DISPLAY_NAME) : onTavro(ETavroChains.X);
  }
  if (ethAddressRegex.test(code)) {
    if (!isEVMChain(network)) return onTavro(ETavroChains.C);
    const { symbol, name, label } = EVM_CHAINS_CONFIGS[network];
    return { kind: 'recipient', asset: { symbol, chain: name }, chain: label };
  }
  if (nvxActorRegex.test(code) || PSRUriRegex.test(code)) return onlyOn(NVX_SYMBOL);
  return { kind: 'refused', reason: translate('errors.invalidQRCodeFormat') };
}

function readOnNorvix(code: string, richest?: AssetId): CodeMeaning {
  if (nvxActorRegex.test(code)) {
    const { contract, symbol } = richest ?? { contract: NVX_CONTRACT, symbol: NVX_SYMBOL };
    const chain = NORVIX_CHAIN_NAME;
    return { kind: 'recipient', asset: { contract, symbol, chain }, chain };
  }
  if (walletConnectProtocolRegex.test(code) || ethAddressRegex.test(code)) {
    return onlyOn(...EVM_NETWORKS);
  }
  if (tavroXAddressRegex.test(code)) return onlyOn(TAVRO_MAINNET_DISPLAY_NAME);
  return { kind: 'signingLink' };
}
