import { withoutChecksum } from '@libs/chain-api/keyStrings';
import { evmAddressOfPublicKey } from '@libs/evm/address';
import { base58 } from '@scure/base';
import type { AuthRecord } from '@/types/accounts';
import { appService } from '../appService';

/**
 * Returns the address of a listed account on the current Tavro or EVM network. Accounts that an
 * older version has saved have no `addresses` yet: their address is computed from the name under
 * which their key is stored.
 */
export function walletAddressOf({ addresses = [], keys = [] }: AuthRecord): string {
  const [keyName = ''] = keys;
  // On Tavro a Norvix phrase has two addresses: the first on the Norvix derivation path, and the second on
  // the path that the user can choose in the settings instead.
  const [address = addressOfStoredKey(keyName), addressOnOtherPath = address] = addresses;
  const { settingsManager, wallet } = appService;
  const isOnOtherPath = wallet.isTavroWallet && settingsManager.isNVXDerivationActive === false;
  return isOnOtherPath ? addressOnOtherPath : address;
}

/**
 * Returns the address of a stored key, whose name is its Norvix public key, or the address itself, which may
 * end with "#" and a number.
 */
export function addressOfStoredKey(name: string): string {
  if (!name.startsWith('PUB_K1_')) return name.replace(/#\d+$/, '');
  const key = withoutChecksum(base58.decode(name.slice('PUB_K1_'.length)), 'K1');
  return key ? evmAddressOfPublicKey(key) : name;
}
