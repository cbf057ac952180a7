import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import { prefixChainWithNamespace } from './chainIds';
import { EEthEvent, EVM_IDENTIFIER } from './protocol';
import { web3wallet } from './web3wallet';

// Tells connected sites of a new account or network. Each site has its own queue, so that a site that
// cannot be reached does not delay the others.

const logFailure = (error: unknown) =>
  debug.error('A connected site did not receive the change', getErrorMessage(error));

const namespaceOf = (kit: IWalletKit, topic: string) =>
  kit.getActiveSessions()[topic]?.namespaces[EVM_IDENTIFIER];

/** Splits an account reference, such as "eip155:10:0x…". */
const splitAccount = (account: string) => {
  const end = account.lastIndexOf(':');
  return { chain: account.slice(0, end), address: account.slice(end + 1) };
};

/** Sends an event to a site, if it has requested events of this name and of this chain. */
async function emit(kit: IWalletKit, topic: string, chainId: string, name: string, data: unknown) {
  const chain = prefixChainWithNamespace(chainId);
  const namespace = namespaceOf(kit, topic);
  if (!namespace?.events.includes(name) || !namespace.chains?.includes(chain)) return;
  await kit.emitSessionEvent({ topic, chainId: chain, event: { name, data } });
}

/**
 * Changes the account of a session or adds a chain. A site can send requests only for the chains of its
 * session.
 */
async function updateNamespace(
  kit: IWalletKit,
  topic: string,
  change: { address?: string; chain?: string },
) {
  const namespace = namespaceOf(kit, topic);
  if (!namespace) return;
  const before = namespace.accounts.map(splitAccount);
  const address = change.address ?? before[0]?.address;
  const allChains = new Set(before.map(({ chain }) => chain));
  if (change.chain) allChains.add(change.chain);
  const chains = [...allChains];
  const accounts = chains.map((chain) => `${chain}:${address}`);
  if (accounts.join() === namespace.accounts.join()) return;
  const namespaces = { [EVM_IDENTIFIER]: { ...namespace, chains, accounts } };
  await kit.updateSession({ topic, namespaces });
}

/** The last update of each session, by topic. */
const lastUpdates = new Map<string, Promise<void>>();

/**
 * Runs the updates of a session one after the other, since each depends on the result of the last.
 */
function queueUpdate(topic: string, update: () => Promise<void>): Promise<void> {
  const queued = (lastUpdates.get(topic) ?? Promise.resolve()).then(update).catch(logFailure);
  lastUpdates.set(topic, queued);
  return queued;
}

const emitChain = (kit: IWalletKit, topic: string, chainId: string) =>
  emit(kit, topic, chainId, EEthEvent.ChainChanged, Number(chainId));

async function forEachSession(update: (kit: IWalletKit, topic: string) => Promise<void>) {
  await web3wallet.initialize();
  const kit = web3wallet.instance;
  if (!kit) return;
  const topics = Object.keys(kit.getActiveSessions());
  await Promise.all(topics.map((topic) => queueUpdate(topic, () => update(kit, topic))));
}

/** Adds a chain to a session, and tells the site to use it from now on. */
export function moveSessionToChain(kit: IWalletKit, topic: string, chainId: string): Promise<void> {
  return queueUpdate(topic, async () => {
    await updateNamespace(kit, topic, { chain: prefixChainWithNamespace(chainId) });
    await emitChain(kit, topic, chainId);
  });
}

export const updateWCActiveSessionsChain = (chainId: string): Promise<void> =>
  forEachSession((kit, topic) => emitChain(kit, topic, chainId));

export const updateWCActiveSessionsAccount = (chainId: string, address: string): Promise<void> =>
  forEachSession(async (kit, topic) => {
    await updateNamespace(kit, topic, { address });
    await emit(kit, topic, chainId, EEthEvent.AccountsChanged, [address]);
  });
