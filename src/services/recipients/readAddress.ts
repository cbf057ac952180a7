import { Chains } from '@libs/bridge/enums';
import { isEvmAddress } from '@libs/evm/address';
import { DefaultNetworkID, NetworkIDToHRP, TestNetworkID } from '@libs/tavro-client/networks';
import { sha256 } from '@noble/hashes/sha2.js';
import { bech32, bech32m, createBase58check } from '@scure/base';
import { cleanInput } from '@/lib/visibleText';
import { appService } from '@/services/appService';
import { translate } from '@/translations/translate';
import {
  EVM_CHAIN_IDs,
  TAVRO_MAINNET_EVM_CHAIN_ID,
  TAVRO_TESTNET_EVM_CHAIN_ID,
} from '@/types/chains';
import { validateTavroAddress } from './tavroAddress';

/**
 * Matches payment links to an address: "bitcoin:bc1…?amount=1", "ethereum:0x…@1". It must not match
 * calls of a contract ("ethereum:0x…/transfer?…"): money sent to the contract's address is lost.
 */
const paymentLink = /^([a-z][a-z+-]*):([^:/?@]+)(?:@(\d+))?(?:\?(.*))?$/i;

/**
 * The bridge's EVM chains. Their links all begin with "ethereum:" and their addresses have the same
 * format, so only the chain id in a link tells them apart.
 */
const BRIDGE_EVM_CHAIN_IDS: Partial<Record<string, string>> = {
  [Chains.EthereumMainnet]: EVM_CHAIN_IDs.ethereum,
  [Chains.EthereumSepolia]: EVM_CHAIN_IDs.sepolia,
  [Chains.TavroL2Mainnet]: EVM_CHAIN_IDs.tavrol2,
  [Chains.TavroL2Testnet]: EVM_CHAIN_IDs['tavrol2-test'],
  [Chains.TavroCMainnet]: TAVRO_MAINNET_EVM_CHAIN_ID,
  [Chains.TavroCTestnet]: TAVRO_TESTNET_EVM_CHAIN_ID,
  [Chains.BinanceBEP20]: '56',
  [Chains.PolygonMainnet]: '137',
  [Chains.AvalancheCChain]: '43114',
  [Chains.XDCMainnet]: '50',
};

/**
 * The short names of EVM chains. Some wallets copy them with their address ("oeth:0x…"), because their contract exists
 * on that chain only: nobody could move coins that were sent there on another one.
 */
const CHAIN_IDS_BY_SHORT_NAME: Partial<Record<string, string>> = {
  eth: EVM_CHAIN_IDs.ethereum,
  sep: EVM_CHAIN_IDs.sepolia,
  oeth: EVM_CHAIN_IDs.optimism,
  opsep: EVM_CHAIN_IDs['optimism-sepolia'],
  tavro: TAVRO_MAINNET_EVM_CHAIN_ID,
  bnb: BRIDGE_EVM_CHAIN_IDS[Chains.BinanceBEP20],
  matic: BRIDGE_EVM_CHAIN_IDS[Chains.PolygonMainnet],
  pol: BRIDGE_EVM_CHAIN_IDS[Chains.PolygonMainnet],
  avax: BRIDGE_EVM_CHAIN_IDS[Chains.AvalancheCChain],
  xdc: BRIDGE_EVM_CHAIN_IDS[Chains.XDCMainnet],
};

/** Returns the scheme of a chain's links: "bitcoincash" for "Bitcoin Cash (Testnet)". */
const schemeOf = (chain: string) => chain.replace(/\(.*|\W/g, '').toLowerCase();
const knownSchemes = new Set(Object.values(Chains).map(schemeOf));

/**
 * Tells whether a payment link is for the chain. An unknown scheme is accepted only before an address whose format tells
 * its chain, which that of EVM chains does not.
 */
function isForChain(
  scheme: string,
  address: string,
  evmChainId: string | undefined,
  chain: string,
): boolean {
  if (scheme !== 'ethereum' && !evmChainId && !/^0x/i.test(address)) {
    return !knownSchemes.has(scheme) || scheme === schemeOf(chain);
  }
  const { wallet, constants } = appService;
  const expectedId = wallet.isNorvixWallet ? BRIDGE_EVM_CHAIN_IDS[chain] : constants.EVM_CHAIN_ID;
  if (expectedId === undefined) return false;
  if (evmChainId) return evmChainId === expectedId;
  return (
    scheme === 'ethereum' ||
    scheme === schemeOf(chain) ||
    CHAIN_IDS_BY_SHORT_NAME[scheme] === expectedId
  );
}

/**
 * An address must not contain ":" or "?", at which the bridge splits its input. It never contains a
 * space, "/" or letters of other alphabets.
 */
const bridgeAddress = /^(?!.*[:/?])[!-~]+$/;

/** On these chains an address can be a short name or number, or have two formats. */
const chainsWithOtherFormats: string[] = [
  Chains.EosTestnet,
  Chains.HederaMainnet,
  Chains.HederaTestnet,
  Chains.XDCMainnet,
];

/** No address on the other chains is shorter, but all names of Norvix accounts are. */
const SHORTEST_ADDRESS = 25;

/** How addresses begin on the chains with a checksum, which alone would let a Litecoin address pass for Bitcoin. */
const beginnings: Partial<Record<string, RegExp>> = {
  [Chains.BitcoinMainnet]: /^([13]|bc1|BC1)/,
  [Chains.LitecoinMainnet]: /^([3LM]|ltc1|LTC1)/,
  [Chains.DogeMainnet]: /^[9AD]/,
};

/**
 * What addresses look like on chains without a check of the checksum. An exchange can offer USD Coin on Solana or Tron:
 * when "Ethereum" refuses such an address, people try it with "Stellar". EOS has names, and exchanges also offer it on chains
 * like Ethereum.
 */
const forms: Partial<Record<string, RegExp>> = {
  [Chains.StellarMainnet]: /^[GM][A-Z\d]{55,}$/,
  [Chains.RippleMainnet]: /^[rX][A-Za-z\d]{24,}$/,
  [Chains.EosMainnet]: /^[a-z1-5.]{1,13}$/,
};

/** Returns false if a character is missing or wrong. These chains have old addresses, and two newer formats. */
function hasValidChecksum(address: string): boolean {
  const decoders = [createBase58check(sha256).decode, bech32.decode, bech32m.decode];
  return decoders.some((decode) => {
    try {
      decode(address as `${string}1${string}`);
      return true;
    } catch {
      return false;
    }
  });
}

/**
 * Tells whether the text can be an address on this chain of the bridge. People type usernames there by
 * mistake, and paste Ethereum addresses for Bitcoin.
 */
function fitsBridgeChain(address: string, chain: string): boolean {
  if (!bridgeAddress.test(address)) return false;
  const isKnown = Object.values<string>(Chains).includes(chain);
  if (!isKnown || chainsWithOtherFormats.includes(chain)) return true;
  if (chain in BRIDGE_EVM_CHAIN_IDS) return isEvmAddress(address);
  const beginning = beginnings[chain];
  if (beginning) return beginning.test(address) && hasValidChecksum(address);
  const form = forms[chain];
  if (form) return form.test(address);
  return address.length >= SHORTEST_ADDRESS && !/^0x/i.test(address);
}

/** Matches links that require a memo, without which the recipient cannot assign the payment. */
const memoParameter = /(^|&)(dt|\w*(memo|tag)\w*)=/i;

/**
 * Reads the address from a typed or scanned text. `chain` is the chain's key on the recipient page,
 * such as "Bitcoin" or "C-Chain". Norvix accounts are not supported.
 *
 * @throws with a text for the user if money cannot be sent there
 */
export function readAddress(typed: string, chain: string): string {
  const text = cleanInput(typed);
  const [, scheme, linkedAddress, evmChainId, query = ''] = paymentLink.exec(text) ?? [];
  const address = linkedAddress ?? text;
  const { wallet, constants } = appService;
  if (scheme && !isForChain(scheme.toLowerCase(), address, evmChainId, chain)) {
    throw new Error(translate('send.addressOfOtherNetwork', { chain }));
  }
  if (wallet.isTavroWallet) {
    const hrp = NetworkIDToHRP[constants.isMainnet ? DefaultNetworkID : TestNetworkID];
    validateTavroAddress(address, chain, hrp);
  } else if (!(wallet.isEVMWallet ? isEvmAddress(address) : fitsBridgeChain(address, chain))) {
    throw new Error(translate('send.invalidAddress', { chain }));
  }
  if (memoParameter.test(query)) throw new Error(translate('send.addressWithMemo'));
  return address;
}
