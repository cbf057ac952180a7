import { withoutChecksum } from '@libs/chain-api/keyStrings';
import { addressOfPublicKey } from '@libs/evm/address';
import { base58 } from '@scure/base';
import type { AuthRecord } from '@/types/accounts';
import { appService } from '../appService';

/**
 * What a listed account is called on the live Tavro or EVM network. An account whose secret was not
 * opened since this is noted has the address that its stored item is named after.
 */
export function walletAddressOf({ addresses = [], keys = [] }: AuthRecord): string {
  const [name = ''] = keys;
  const [address = addressOfItem(name), onOtherPath = address] = addresses;
  const { settingsManager, wallet } = appService;
  const isOnOtherPath = wallet.isTavroWallet && settingsManager.isNVXDerivationActive === false;
  return isOnOtherPath ? onOtherPath : address;
}

/** A key on the curve of all families is stored under its Norvix public key, or under its address. */
export function addressOfItem(name: string): string {
  if (!name.startsWith('PUB_K1_')) return name;
  const key = withoutChecksum(base58.decode(name.slice('PUB_K1_'.length)), 'K1');
  return key ? addressOfPublicKey(key) : name;
}
