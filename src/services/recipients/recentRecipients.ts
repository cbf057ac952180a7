import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { isRecord } from '@/lib/shape';
import { entriesThatFit, loadStoredJson } from '@/lib/storedJson';
import type { Recipient } from '@/types/sendRoutes';
import { EStoreKeys } from '@/types/storeKeys';

// The last recipients on each chain, the newest first. All accounts of the device share them. A chain
// is identified by the name that the recipient page uses for it, such as "Bitcoin" or "C-Chain".

const MAX_RECIPIENTS = 15;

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
  recipientsIn((await getChainRecentRecipientsMap())[chain]);

export async function storeRecentRecipientForChain(
  recipient: Recipient,
  chain: string,
): Promise<void> {
  const map = await getChainRecentRecipientsMap();
  const list = updateRecentRecipientsList(recipientsIn(map[chain]), recipient);
  const json = JSON.stringify({ ...map, [chain]: list });
  await AsyncWrapperStorage.setItem(EStoreKeys.RecentRecipients, json);
}
