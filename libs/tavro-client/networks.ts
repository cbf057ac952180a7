// The values that are the same in every build: prefixes, names and ids of the Tavro networks and chains.

/** The string format of a private key is this prefix and the cb58 string of its 32 bytes. */
export const PrivateKeyPrefix = 'PrivateKey-';
export const NodeIDPrefix = 'NodeID-';
export const PrimaryAssetAlias = 'TAVRO';

/** The cb58 string of 32 zero bytes. */
export const PlatformChainID = '11111111111111111111111111111111LpoYY';
export const PrimaryNetworkID = PlatformChainID;

export const XChainAlias = 'X';
export const PChainAlias = 'P';
export const CChainAlias = 'C';
export const XChainVMName = 'avm';
export const PChainVMName = 'platformvm';
export const CChainVMName = 'evm';

/** The main network. */
export const DefaultNetworkID = 1;
export const TestNetworkID = 5;
export const FallbackHRP = 'custom';
export const FallbackNetworkName = 'Custom Network';
export const FallbackEVMChainID = 43112;

/** The human-readable part of a network's addresses, which follows the chain's letter. */
export const NetworkIDToHRP: Readonly<Record<number, string>> = {
  0: 'custom',
  1: 'tavro',
  2: 'cascade',
  3: 'denali',
  4: 'everest',
  5: 'pelko',
  1337: 'custom',
  12345: 'local',
};

/** This is not the exact inverse of `NetworkIDToHRP`: network 0 has a name of its own here. */
export const HRPToNetworkID: Readonly<Record<string, number>> = {
  manhattan: 0,
  tavro: 1,
  cascade: 2,
  denali: 3,
  everest: 4,
  pelko: 5,
  custom: 1337,
  local: 12345,
};

export const NetworkIDToNetworkNames: Readonly<Record<number, readonly string[]>> = {
  0: ['Manhattan'],
  1: ['Tavro', 'Mainnet'],
  2: ['Cascade'],
  3: ['Denali'],
  4: ['Everest'],
  5: ['Pelko', 'Testnet'],
  1337: ['Custom Network'],
  12345: ['Local Network'],
};

export const NetworkNameToNetworkID: Readonly<Record<string, number>> = {
  Manhattan: 0,
  Tavro: 1,
  Mainnet: 1,
  Cascade: 2,
  Denali: 3,
  Everest: 4,
  Pelko: 5,
  Testnet: 5,
  Custom: 1337,
  'Custom Network': 1337,
  Local: 12345,
  'Local Network': 12345,
};
