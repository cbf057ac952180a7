/*
 * Opens a wallet from a secret and gives tests short calls for balances, sends and moves. The
 * chain name is stored before the app service starts, and the repositories are built last, because
 * they choose their network by the app service's constants. A move is split in two: the export
 * runs at once, and the returned function imports later, so a test can interrupt the move in
 * between.
 */
import { BN } from '@libs/tavro-client/bn';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { appService } from '@/services/appService';
import { EStoreKeys } from '@/types/storeKeys';
import { RepositoriesTavro } from './repositoriesTavro';

/** Opens a wallet on a network of the sandbox, and returns shortcuts for its payments. */
export async function openTavro(secret: string, chainName = 'tavro') {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, chainName);
  await appService.initialize();
  const set = await RepositoriesTavro.initialize();
  await set.initWallet({ keyOrPhrase: secret });
  // The store is a stub that holds just the current account, with the C-Chain address as its key,
  // and ignores what is dispatched.
  const currentAuth = { actor: '', permission: '', keys: [set.address.getAddressC()] };
  set.setStoreToAllRepositories({ getState: () => ({ account: { currentAuth } }), dispatch() {} });
  const { transaction, address } = set;

  /** Makes the first half of a move. The result contains the function for the second half. */
  const exportCoins = async (sourceChain: string, destinationChain: string, amount: bigint) => {
    const importFeeBN = await transaction.getImportFee(destinationChain);
    // The import fee is exported on top, so `amount` is what arrives after the import has paid.
    const amountBN = new BN(amount).add(importFeeBN);
    const exportFeeBN = await transaction.getExportFee({ sourceChain, destinationChain, amountBN });
    const args = { destinationChain, amountBN, exportFeeBN };
    if (sourceChain === 'X') await transaction.exportFromXChain(args);
    else if (sourceChain === 'P') await transaction.exportFromPChain(args);
    else await transaction.exportFromCChain(args);
    const importCoins = () => {
      if (destinationChain === 'X') return transaction.importToXChain(sourceChain);
      if (destinationChain === 'P') return transaction.importToPChain(sourceChain);
      return transaction.importToCChain({ sourceChain, importFeeBN });
    };
    return { importCoins, exportFee: exportFeeBN.value, importFee: importFeeBN.value };
  };

  return {
    set,
    exportCoins,
    addressOn: (chain: string) => address.getAddressesByChainName(chain) ?? '',
    send: (to: string, amount: bigint, memo?: string) =>
      transaction.sendTokenXChain({ to, amountBN: new BN(amount), memo }),
    async balances() {
      // Relies on the assets being listed in the order X, P, C.
      const [X, P, C] = (await set.tokens.getAccountAssets()).map(({ amount }) => BigInt(amount));
      return { X, P, C } as Record<string, bigint>;
    },
  };
}
