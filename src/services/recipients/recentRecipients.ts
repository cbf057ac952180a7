import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { isRecord } from '@/lib/shape';
import { entriesThatFit, loadStoredJson } from '@/lib/storedJson';
import { TEST_CHAINS } from '@/types/chains';
import type { Recipient } from '@/types/sendRoutes';
import { EStoreKeys } from '@/types/storeKeys';
import { appService } from '../appService';

// The last recipients on each chain, the newest first. All accounts of the device share them. A chain
// is identified by the name that the recipient page uses for it, such as "Bitcoin" or "C-Chain".

const MAX_RECIPIENTS = 15;

/**
 * A name on a test network can belong to another person on the main one, so they share no list. The lists of EVM networks
 * are their own, too: there people pay to the deposit address of their Norvix account, and a withdrawal to it would only
 * cost the bridge's fee.
 */
function listNameOf(chain: string): string {
  const { chainName, isEVMWallet } = appService.wallet;
  const hasOwnLists = isEVMWallet || TEST_CHAINS.includes(chainName);
  return hasOwnLists ? `${chainName}:${chain}` : chain;
}

const isRecipient = (value: unknown): value is Recipient =>
  isRecord(value) && typeof value.acc === 'string';

const getChainRecentRecipientsMap = async () =>
  (await loadStoredJson(EStoreKeys.RecentRecipients, isRecord)) ?? {};

const recipientsIn = (list: unknown) => (Array.isArray(list) ? list.filter(isRecipient) : []);

const updateRecentRecipientsList = (list: Recipient[], recipient: Recipient): Recipient[] =>
  entriesThatFit([recipient, ...list.filter(({ acc }) => acc !== recipient.acc)]).slice(
    0,
    MAX_RECIPIENTS,
  );

export const getRecentRecipientsByChain = async (chain: string): Promise<Recipient[]> =>
  recipientsIn((await getChainRecentRecipientsMap())[listNameOf(chain)]);

export async function storeRecentRecipientForChain(
  recipient: Recipient,
  chain: string,
): Promise<void> {
  const map = await getChainRecentRecipientsMap();
  const name = listNameOf(chain);
  const list = updateRecentRecipientsList(recipientsIn(map[name]), recipient);
  const json = JSON.stringify({ ...map, [name]: list });
  await AsyncWrapperStorage.setItem(EStoreKeys.RecentRecipients, json);
}
