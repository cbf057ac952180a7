import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import { prefixChainWithNamespace } from './chainIds';
import { EEthEvent, EVM_IDENTIFIER } from './protocol';
import { web3wallet } from './web3wallet';

// Each site is told by itself, so that one that cannot be reached keeps nothing from the others.

const logFailure = (error: unknown) =>
  debug.error('A connected site was not told of the change', getErrorMessage(error));

const namespaceOf = (kit: IWalletKit, topic: string) =>
  kit.getActiveSessions()[topic]?.namespaces[EVM_IDENTIFIER];

/** An account reference is "eip155:10:0x…". */
const splitAccount = (account: string) => {
  const end = account.lastIndexOf(':');
  return { chain: account.slice(0, end), address: account.slice(end + 1) };
};

/** A site hears only of the chains and events that it has asked for. */
async function emit(kit: IWalletKit, topic: string, chainId: string, name: string, data: unknown) {
  const chain = prefixChainWithNamespace(chainId);
  const namespace = namespaceOf(kit, topic);
  if (!namespace?.events.includes(name) || !namespace.chains?.includes(chain)) return;
  await kit.emitSessionEvent({ topic, chainId: chain, event: { name, data } });
}

/** Sites read the account from their session, and their kit lets them ask only on its chains. */
async function renew(kit: IWalletKit, topic: string, change: { address?: string; chain?: string }) {
  const namespace = namespaceOf(kit, topic);
  if (!namespace) return;
  const before = namespace.accounts.map(splitAccount);
  const { address = before[0]?.address, chain = [] } = change;
  const chains = [...new Set(before.map((account) => account.chain).concat(chain))];
  const accounts = chains.map((reference) => `${reference}:${address}`);
  if (accounts.join() === namespace.accounts.join()) return;
  const namespaces = { [EVM_IDENTIFIER]: { ...namespace, chains, accounts } };
  await kit.updateSession({ topic, namespaces });
}

const turns = new Map<string, Promise<void>>();

/** One change of a session at a time: each builds on what the one before has left. */
function inTurn(topic: string, change: () => Promise<void>): Promise<void> {
  const turn = (turns.get(topic) ?? Promise.resolve()).then(change).catch(logFailure);
  turns.set(topic, turn);
  return turn;
}

const emitChain = (kit: IWalletKit, topic: string, chainId: string) =>
  emit(kit, topic, chainId, EEthEvent.ChainChanged, Number(chainId));

async function forEachSession(tell: (kit: IWalletKit, topic: string) => Promise<void>) {
  await web3wallet.initialize();
  const kit = web3wallet.instance;
  if (!kit) return;
  const topics = Object.keys(kit.getActiveSessions());
  await Promise.all(topics.map((topic) => inTurn(topic, () => tell(kit, topic))));
}

/** For a site that has connected on the chain or asked for it: its session now includes it. */
export function moveSessionToChain(kit: IWalletKit, topic: string, chainId: string): Promise<void> {
  return inTurn(topic, async () => {
    await renew(kit, topic, { chain: prefixChainWithNamespace(chainId) });
    await emitChain(kit, topic, chainId);
  });
}

export const updateWCActiveSessionsChain = (chainId: string): Promise<void> =>
  forEachSession((kit, topic) => emitChain(kit, topic, chainId));

export const updateWCActiveSessionsAccount = (chainId: string, address: string): Promise<void> =>
  forEachSession(async (kit, topic) => {
    await renew(kit, topic, { address });
    await emit(kit, topic, chainId, EEthEvent.AccountsChanged, [address]);
  });
