import { isEVMChain, isNorvixChain } from '@/services/networks/chainFamilies';
import { EVM_CHAINS_CONFIGS } from '@/services/networks/evmChains';
import type { AssetId } from '@/store/activeAsset/state';
import { translate } from '@/translations/translate';
import {
  type ChainName,
  ETavroChains,
  NORVIX_CHAIN_NAME,
  NORVIX_MAINNET_SCHEME,
  NORVIX_TESTNET_SCHEME,
  NVX_CONTRACT,
  NVX_SYMBOL,
  TAVRO_MAINNET_DISPLAY_NAME,
  TAVRO_SYMBOL,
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
  /** `pairing` is a code of WalletConnect. */
  | { kind: 'webLink' | 'signingLink' | 'pairing' }
  /** `chain` is the chain as the send flow names it: "Optimism", or on Tavro only a letter. */
  | { kind: 'recipient'; asset: AssetId; chain: string }
  | { kind: 'refused'; reason: string };

// The names of Tavro and Tavro L2 stand for their test networks too.
const EVM_NETWORKS = [
  TAVRO_MAINNET_DISPLAY_NAME,
  ...Object.values(EVM_CHAINS_CONFIGS).flatMap(({ name, label }) =>
    name === 'tavrol2-test' ? [] : label,
  ),
];

const SIGNING_SCHEMES: readonly string[] = [NORVIX_MAINNET_SCHEME, NORVIX_TESTNET_SCHEME];

const networksText = (...networks: string[]): string =>
  translate('errors.onlySupportedOnChains', {
    chainList: networks.join(', '),
    count: networks.length,
  });

const onlySupportedOn = (...networks: string[]): CodeMeaning => ({
  kind: 'refused',
  reason: networksText(...networks),
});

/** These texts ask the user to switch to a network on which such a link can be opened. */
export const otherNetworkText = {
  signingLink: () => networksText(NVX_SYMBOL),
  pairing: () => networksText(...EVM_NETWORKS),
};

const invalidCode = (): CodeMeaning => ({
  kind: 'refused',
  reason: translate('errors.invalidQRCodeFormat'),
});

const recipientOnTavro = (chain: ETavroChains): CodeMeaning => ({
  kind: 'recipient',
  asset: { symbol: TAVRO_SYMBOL, chain },
  chain,
});

/**
 * Interprets a scanned code. `preferred` is the token to send if the code is a Norvix account; the
 * default is NVX.
 */
export function readCode(code: string, network: ChainName, preferred?: AssetId): CodeMeaning {
  if (anyURLRegex.test(code)) return { kind: 'webLink' };
  if (isNorvixChain(network)) return readOnNorvix(code, preferred);
  if (walletConnectProtocolRegex.test(code)) return { kind: 'pairing' };
  if (tavroXAddressRegex.test(code)) {
    return isEVMChain(network)
      ? onlySupportedOn(TAVRO_MAINNET_DISPLAY_NAME)
      : recipientOnTavro(ETavroChains.X);
  }
  if (ethAddressRegex.test(code)) {
    if (!isEVMChain(network)) return recipientOnTavro(ETavroChains.C);
    const { symbol, name, label } = EVM_CHAINS_CONFIGS[network];
    return { kind: 'recipient', asset: { symbol, chain: name }, chain: label };
  }
  if (nvxActorRegex.test(code) || PSRUriRegex.test(code)) return onlySupportedOn(NVX_SYMBOL);
  return invalidCode();
}

function readOnNorvix(code: string, preferred?: AssetId): CodeMeaning {
  if (nvxActorRegex.test(code)) {
    const { contract, symbol } = preferred ?? { contract: NVX_CONTRACT, symbol: NVX_SYMBOL };
    const chain = NORVIX_CHAIN_NAME;
    return { kind: 'recipient', asset: { contract, symbol, chain }, chain };
  }
  if (walletConnectProtocolRegex.test(code) || ethAddressRegex.test(code)) {
    return onlySupportedOn(...EVM_NETWORKS);
  }
  if (tavroXAddressRegex.test(code)) return onlySupportedOn(TAVRO_MAINNET_DISPLAY_NAME);
  // A link for the other Norvix network gets an error message of its own when it is decoded.
  const [scheme = ''] = code.split(':', 1);
  return SIGNING_SCHEMES.includes(scheme) ? { kind: 'signingLink' } : invalidCode();
}
