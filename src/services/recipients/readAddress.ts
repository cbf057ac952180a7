import { Chains } from '@libs/bridge/enums';
import { isEvmAddress } from '@libs/evm/address';
import { DefaultNetworkID, NetworkIDToHRP, TestNetworkID } from '@libs/tavro-client/networks';
import { appService } from '@/services/appService';
import { translate } from '@/translations/translate';
import * as ids from '@/types/chains';
import { validateTavroAddress } from './tavroAddress';

/**
 * A payment link to an account: "bitcoin:bc1…?amount=1", "ethereum:0x…@1". Not one that calls a
 * contract ("ethereum:0x…/transfer?…"): its address is the token's, where money would be lost.
 */
const paymentLink = /^([a-z][a-z+-]*):([^:/?@]+)(?:@(\d+))?(?:\?(.*))?$/i;

/** Where the bridge leads. All EVM chains share the links "ethereum:…" and the form of addresses. */
const EVM_CHAIN_IDS_OF_BRIDGE: Partial<Record<string, string>> = {
  [Chains.EthereumMainnet]: ids.ETH_MAINNET_EVM_CHAIN_ID,
  [Chains.EthereumSepolia]: ids.SEPOLIA_EVM_CHAIN_ID,
  [Chains.TavroL2Mainnet]: ids.TAVROL2_MAINNET_EVM_CHAIN_ID,
  [Chains.TavroL2Testnet]: ids.TAVROL2_TESTNET_EVM_CHAIN_ID,
  [Chains.TavroCMainnet]: ids.TAVRO_MAINNET_EVM_CHAIN_ID,
  [Chains.TavroCTestnet]: ids.TAVRO_TESTNET_EVM_CHAIN_ID,
  [Chains.BinanceBEP20]: '56',
  [Chains.PolygonMainnet]: '137',
  [Chains.AvalancheCChain]: '43114',
  [Chains.XDCMainnet]: '50',
};

/** "Bitcoin Cash (Testnet)" has the links "bitcoincash:…". */
const schemeOf = (chain: string) => chain.replace(/\(.*|\W/g, '').toLowerCase();
const knownSchemes = new Set(Object.values(Chains).map(schemeOf));

function isForChain(scheme: string, evmChainId: string | undefined, chain: string): boolean {
  if (scheme !== 'ethereum' && !evmChainId) {
    return !knownSchemes.has(scheme) || scheme === schemeOf(chain);
  }
  const { wallet, constants } = appService;
  const id = wallet.isNorvixWallet ? EVM_CHAIN_IDS_OF_BRIDGE[chain] : constants.EVM_CHAIN_ID;
  return id !== undefined && (evmChainId ?? id) === id;
}

/** The bridge splits what it is told at ":" and "?". */
const bridgeAddress = /^[^\s:/?]+$/;

/** Without it the recipient cannot tell whose money it is. */
const namesMemo = /(^|&)(memo|dt|tag)=/i;

/**
 * The address in a typed or scanned text, for the chain of this key. Not for Norvix accounts.
 *
 * @throws with a text for the user when money cannot be sent there
 */
export function readAddress(text: string, chain: string): string {
  const [, scheme, linked, evmChainId, query = ''] = paymentLink.exec(text.trim()) ?? [];
  const address = linked ?? text.trim();
  const { wallet, constants } = appService;
  if (scheme && !isForChain(scheme.toLowerCase(), evmChainId, chain)) {
    throw new Error(translate('send.invalidAddress', { chain }));
  }
  if (wallet.isTavroWallet) {
    const hrp = NetworkIDToHRP[constants.isMainnet ? DefaultNetworkID : TestNetworkID];
    validateTavroAddress(address, chain, hrp);
  } else if (!(wallet.isEVMWallet ? isEvmAddress(address) : bridgeAddress.test(address))) {
    throw new Error(translate('send.invalidAddress', { chain }));
  }
  if (namesMemo.test(query)) throw new Error(translate('send.addressWithMemo'));
  return address;
}
