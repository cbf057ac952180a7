import { isExactAccountName } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { getRecentRecipientsByChain } from '@/services/recipients/recentRecipients';
import { normalizeTavroAddress } from '@/services/recipients/tavroAddress';
import { translate } from '@/translations/translate';
import type { AccountProfile } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import type { Recipient } from '@/types/sendRoutes';
import { getWalletAddress } from '../account/walletSessions';
import type { StoreOperation } from '../state';

const toRecipient = ({ acc, name, avatar, verified }: AccountProfile): Recipient => ({
  acc,
  name,
  avatar,
  verified: verified ? 1 : 0,
});

/** Returns Norvix accounts with a profile: the first ones in the alphabet from the query on. */
export const searchAccountsByQuery =
  (query: string): StoreOperation<Promise<Recipient[]>> =>
  async (_dispatch, _getState, { repositories }) =>
    repositories.family === EBlockchains.NORVIX
      ? (await repositories.account.searchAccounts(query)).map(toRecipient)
      : [];

/**
 * Returns the Norvix account with exactly this name.
 *
 * @throws with a text for the user if the account does not exist, is the user's own, or if no node
 * responds
 */
export const retrieveRecipientData =
  (actor: string): StoreOperation<Promise<Recipient>> =>
  async (_dispatch, getState, { repositories }) => {
    if (actor === currentAuthSelector(getState())?.actor) {
      throw new Error(translate('errors.cantSendToYourself'));
    }
    if (isExactAccountName(actor) && repositories.family === EBlockchains.NORVIX) {
      const { account } = repositories;
      const profile = await account.getAccountInfo(actor);
      if (profile) return toRecipient(profile);
      if (await account.accountExists(actor)) return { acc: actor };
    }
    throw new Error(translate('errors.accountNotFound', { actor }));
  };

/** Returns the recent recipients of all accounts on the device, without the current account itself. */
export const getRecentRecipients =
  (chain: string): StoreOperation<Promise<Recipient[]>> =>
  async (dispatch, _getState, { repositories }) => {
    const recent = await getRecentRecipientsByChain(chain);
    if (repositories.family === EBlockchains.TAVRO) {
      const own = repositories.address.getAllAddresses().map(normalizeTavroAddress);
      return recent.filter(({ acc }) => !own.includes(normalizeTavroAddress(acc)));
    }
    const own = dispatch(getWalletAddress());
    return recent.filter(({ acc }) => acc !== own);
  };
