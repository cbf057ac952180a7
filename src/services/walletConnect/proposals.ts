import { translate } from '@/translations/translate';
import type { WcProposalEvent } from '@/types/signingRequests';
import { ALL_SUPPORTED_CHAIN_IDS, getChainNameById, prefixChainWithNamespace } from './chainIds';
import {
  ERROR_PREFIXES,
  EVM_IDENTIFIER,
  SUPPORTED_ETH_METHODS,
  SUPPORTED_EVENTS,
} from './protocol';
import { readSiteMetadata } from './siteMetadata';
import { loadKit } from './web3wallet';

interface Wallet {
  /** The EVM chain id, which Norvix networks do not have. */
  chainId?: string;
  networkName: string;
  address: string;
}

/**
 * Returns the chains, methods and events that the site has requested and the wallet supports. A site
 * that has requested none gets all of them.
 *
 * @throws if the site requires more, or does not support the wallet's current network
 */
export async function namespacesFor(proposal: WcProposalEvent['params'], wallet: Wallet) {
  const required = proposal.requiredNamespaces[EVM_IDENTIFIER]?.methods ?? [];
  const unsupported = required.filter((method) => !SUPPORTED_ETH_METHODS.includes(method));
  if (unsupported.length > 0) {
    // A site could otherwise write a sentence into the wallet's own message.
    const names = unsupported.filter((method) => /^\w+$/.test(method));
    throw new Error(`Required methods unimplemented: ${names.join(',')}`);
  }
  const chains = ALL_SUPPORTED_CHAIN_IDS.map(prefixChainWithNamespace);
  const offer = {
    chains,
    methods: SUPPORTED_ETH_METHODS,
    events: SUPPORTED_EVENTS,
    accounts: chains.map((chain) => `${chain}:${wallet.address}`),
  };
  const { buildApprovedNamespaces } = await loadKit();
  const namespaces = buildApprovedNamespaces({
    proposal,
    supportedNamespaces: { [EVM_IDENTIFIER]: offer },
  });
  const approved = namespaces[EVM_IDENTIFIER]?.chains ?? [];
  if (!wallet.chainId || !approved.includes(prefixChainWithNamespace(wallet.chainId))) {
    const proposer = readSiteMetadata(proposal.proposer.metadata).name;
    throw new Error(translate('errors.chainNotSupported', { chain: wallet.networkName, proposer }));
  }
  return namespaces;
}

/** Translates WalletKit's error messages about namespaces for the user. */
export function transformErrorMessage(message: string): string {
  if (message.startsWith(ERROR_PREFIXES.EVENTS)) return translate('errors.wc.eventsCompatibility');
  if (!message.startsWith(ERROR_PREFIXES.NETWORK)) return message;
  const required = /Required: (\S+)/.exec(message)?.[1]?.split(',') ?? [];
  const names = (chains: string[]) => chains.map(getChainNameById).join(', ');
  return [
    translate('errors.wc.networkCompatibility.title'),
    `${translate('errors.wc.networkCompatibility.required')} ${names(required)}`,
    `${translate('errors.wc.networkCompatibility.supported')} ${names(ALL_SUPPORTED_CHAIN_IDS)}`,
  ].join('\n\n');
}
