import {
  NETWORK_DICT,
  PORTFOLIO_EVM_CHAINS,
  TAVRO_MAINNET_CHAIN_NAME,
  TAVRO_MAINNET_DISPLAY_NAME,
  TAVRO_TESTNET_CHAIN_NAME,
  TAVRO_TESTNET_DISPLAY_NAME,
} from '@/types/chains';

/**
 * The page lists each Tavro chain twice, once for each derivation path. For the user the two are
 * one network.
 */
const groups = new Map<string, readonly string[]>([
  ['norvix', ['norvix']],
  ['tavro-c', ['tavro-c-60', 'tavro-c-194']],
  ['tavro-p', ['tavro-p-nvx', 'tavro-p-avax']],
  ['tavro-x', ['tavro-x-nvx', 'tavro-x-avax']],
  ...PORTFOLIO_EVM_CHAINS.map((name) => [name, [name]] as const),
]);

export const NETWORK_GROUP_ORDER: readonly string[] = [...groups.keys()];

const CHAIN_TO_GROUP = new Map(
  [...groups].flatMap(([group, members]) => members.map((chain) => [chain, group] as const)),
);

const getGroupMembers = (groupId: string) => groups.get(groupId) ?? [];
const getGroupIdForChain = (chainId: string) => CHAIN_TO_GROUP.get(chainId);

export const expandGroupIds = (groupIds: readonly string[]): string[] => [
  ...new Set(groupIds.flatMap(getGroupMembers)),
];

export const collapseChainIdsToGroups = (chainIds: readonly string[]): string[] => [
  ...new Set(chainIds.flatMap((chainId) => getGroupIdForChain(chainId) ?? [])),
];

export interface NetworkGroupOption {
  networkGroupId: string;
  iconKey: string;
  displayName: string;
}

/**
 * Returns the name and the icon of a group. It also accepts groups of Tavro's test network, such as
 * "tavro-x-test".
 */
export function resolveNetwork(networkGroupId: string): NetworkGroupOption {
  const letter = /^tavro-([cpx])(?:-|$)/i.exec(networkGroupId)?.[1];
  if (!letter) {
    const name = NETWORK_DICT.find(({ key }) => key === networkGroupId)?.value;
    return { networkGroupId, iconKey: networkGroupId, displayName: name ?? networkGroupId };
  }
  const [iconKey, name] = networkGroupId.toLowerCase().split('-').includes('test')
    ? [TAVRO_TESTNET_CHAIN_NAME, TAVRO_TESTNET_DISPLAY_NAME]
    : [TAVRO_MAINNET_CHAIN_NAME, TAVRO_MAINNET_DISPLAY_NAME];
  return { networkGroupId, iconKey, displayName: `${name} (${letter.toUpperCase()}-chain)` };
}
