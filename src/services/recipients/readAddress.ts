import { isEvmAddress } from '@libs/evm/address';
import { DefaultNetworkID, NetworkIDToHRP, TestNetworkID } from '@libs/tavro-client/networks';
import { appService } from '@/services/appService';
import { translate } from '@/translations/translate';
import { validateTavroAddress } from './tavroAddress';

/**
 * A payment link to an account: "bitcoin:bc1…?amount=1", "ethereum:0x…@1". Not one that calls a
 * contract ("ethereum:0x…/transfer?…"): its address is the token's, where money would be lost.
 */
const paymentLink = /^[a-z][a-z+-]*:([^:/?@]+)(?:@\d+)?(?:\?(.*))?$/i;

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
  const [, linked, query = ''] = paymentLink.exec(text.trim()) ?? [];
  const address = linked ?? text.trim();
  const { wallet, constants } = appService;
  if (wallet.isTavroWallet) {
    const hrp = NetworkIDToHRP[constants.isMainnet ? DefaultNetworkID : TestNetworkID];
    validateTavroAddress(address, chain, hrp);
  } else if (!(wallet.isEVMWallet ? isEvmAddress(address) : bridgeAddress.test(address))) {
    throw new Error(translate('send.invalidAddress', { chain }));
  }
  if (namesMemo.test(query)) throw new Error(translate('send.addressWithMemo'));
  return address;
}
