import { BN } from './bn';
import {
  CChainAlias,
  CChainVMName,
  FallbackEVMChainID,
  NetworkIDToHRP,
  PChainAlias,
  PChainVMName,
  PlatformChainID,
  XChainAlias,
  XChainVMName,
} from './networks';
import { CENTIAVAX, GWEI, MILLIAVAX, ONEAVAX } from './units';

// Amounts are in base units, gas prices in the C-Chain's smallest unit, and durations in seconds.

interface UtxoChainParameters {
  blockchainID: string;
  avaxAssetID?: string;
  alias: string;
  vm: string;
  txFee?: BN | 0;
  /** This is the same as `txFee`, under the name that network 0 uses. */
  fee?: BN;
  creationTxFee: BN | 0;
}

interface XChainParameters extends UtxoChainParameters {
  mintTxFee: BN;
}

interface PChainParameters extends UtxoChainParameters {
  createSubnetTx: BN;
  createChainTx: BN;
  minConsumption: number;
  maxConsumption: number;
  maxStakingDuration: BN;
  maxSupply: BN;
  minStake: BN;
  minStakeDuration: number;
  maxStakeDuration: number;
  minDelegationStake: BN;
  /** The smallest share of a delegator's reward that a validator can keep, in percent. */
  minDelegationFee: BN;
}

interface CChainParameters {
  blockchainID: string;
  avaxAssetID?: string;
  alias: string;
  vm: string;
  txBytesGas?: number;
  costPerSignature?: number;
  txFee?: BN;
  fee?: BN;
  gasPrice: BN | 0;
  minGasPrice?: BN;
  maxGasPrice?: BN;
  chainID?: number;
}

/** The chains of a network, each under its letter and under its blockchain id. */
export interface NetworkParameters {
  hrp: string;
  X: XChainParameters;
  P: PChainParameters;
  C: CChainParameters;
  [chain: string]: string | XChainParameters | PChainParameters | CChainParameters;
}

export interface TavroServices {
  node: string;
  indexer: string;
  prices: string;
}

/** The URLs, ids and keys of a build, which the settings provide. */
export interface TavroSettings {
  main: TavroServices;
  test: TavroServices;
  /** The blockchain ids of the X and C chains and the id of the primary asset, by network id. */
  networks: Record<string, { x: string; c: string; asset?: string }>;
  /** Throw-away keys that hold the first coins of a network on the developer's own machine. */
  local: { privateKey: string; evmPrivateKey: string; evmAddress: string; phrase: string };
}

// These are undefined until the settings have been loaded.
export let serviceURLs: Pick<TavroSettings, 'main' | 'test'>;
export let MainnetAPI: string;
export let FujiAPI: string;
export let DefaultLocalGenesisPrivateKey: string;
export let DefaultEVMLocalGenesisPrivateKey: string;
export let DefaultEVMLocalGenesisAddress: string;
export let mnemonic: string;

// biome-ignore lint/complexity/noStaticOnlyClass: users of the client library know it by this name
export class Defaults {
  /** The parameters by network id, as a decimal string. */
  static network: Readonly<Record<string, NetworkParameters>>;
}

export function setTavroSettings({ main, test, networks, local }: TavroSettings): void {
  serviceURLs = { main, test };
  MainnetAPI = new URL(main.node).host;
  FujiAPI = new URL(test.node).host;
  DefaultLocalGenesisPrivateKey = local.privateKey;
  DefaultEVMLocalGenesisPrivateKey = local.evmPrivateKey;
  DefaultEVMLocalGenesisAddress = local.evmAddress;
  mnemonic = local.phrase;
  Defaults.network = Object.fromEntries(
    Object.entries(networks).map(([id, ids]) => [id, buildNetwork(Number(id), ids)]),
  );
}

const DAY = 24 * 60 * 60;
const YEAR = 365 * DAY;

const X = {
  alias: XChainAlias,
  vm: XChainVMName,
  txFee: MILLIAVAX,
  creationTxFee: CENTIAVAX,
  mintTxFee: MILLIAVAX,
};

const P = {
  blockchainID: PlatformChainID,
  alias: PChainAlias,
  vm: PChainVMName,
  txFee: MILLIAVAX,
  creationTxFee: CENTIAVAX,
  createSubnetTx: ONEAVAX,
  createChainTx: ONEAVAX,
  minConsumption: 0.1,
  maxConsumption: 0.12,
  maxStakingDuration: new BN(YEAR),
  maxSupply: ONEAVAX.mul(new BN(720_000_000)),
  minStake: ONEAVAX.mul(new BN(2_000)),
  minStakeDuration: 14 * DAY,
  maxStakeDuration: YEAR,
  minDelegationStake: ONEAVAX.mul(new BN(25)),
  minDelegationFee: new BN(2),
};

const testP = { ...P, minStake: ONEAVAX, minStakeDuration: DAY, minDelegationStake: ONEAVAX };

const bareC = { alias: CChainAlias, vm: CChainVMName };
const C = {
  ...bareC,
  txBytesGas: 1,
  costPerSignature: 1_000,
  txFee: MILLIAVAX,
  gasPrice: GWEI.mul(new BN(225)),
  minGasPrice: GWEI.mul(new BN(25)),
  maxGasPrice: GWEI.mul(new BN(1_000)),
};
const earlyGasPrice = GWEI.mul(new BN(470));

type WithoutIds = {
  X: Omit<XChainParameters, 'blockchainID'>;
  P: PChainParameters;
  C: Omit<CChainParameters, 'blockchainID'>;
};

function renameFee<T extends { txFee: BN }>({ txFee, ...chain }: T) {
  return { ...chain, fee: txFee };
}

const withoutFees: WithoutIds = {
  X: { ...X, txFee: 0, creationTxFee: 0, mintTxFee: new BN(0) },
  P: { ...P, txFee: 0, creationTxFee: 0 },
  C: { ...bareC, gasPrice: 0 },
};

const chains: Record<number, WithoutIds> = {
  0: {
    X: renameFee(X),
    P: renameFee(P),
    C: { ...bareC, fee: MILLIAVAX, gasPrice: earlyGasPrice, chainID: 43111 },
  },
  1: { X, P, C: { ...C, chainID: 381931 } },
  2: withoutFees,
  3: { ...withoutFees, P: { ...withoutFees.P, blockchainID: '' } },
  4: { X, P, C: { ...bareC, gasPrice: earlyGasPrice, chainID: 43110 } },
  5: { X, P: testP, C: { ...C, chainID: 381932 } },
  1337: { X, P: testP, C: { ...C, chainID: FallbackEVMChainID } },
  12345: { X, P: testP, C: { ...C, chainID: FallbackEVMChainID } },
};

/** Only for these two networks do the parameters of the C-Chain contain the id of the primary asset. */
const developersNetworks = [1337, 12345];

function buildNetwork(id: number, ids: TavroSettings['networks'][string]): NetworkParameters {
  const network = chains[id];
  const hrp = NetworkIDToHRP[id];
  if (!network || !hrp) throw new Error(`The settings contain an unknown Tavro network: ${id}`);
  const asset = ids.asset ? { avaxAssetID: ids.asset } : {};
  const x = { blockchainID: ids.x, ...asset, ...network.X };
  const p = { ...asset, ...network.P };
  const c = {
    blockchainID: ids.c,
    ...(developersNetworks.includes(id) ? asset : {}),
    ...network.C,
  };
  return { hrp, X: x, P: p, C: c, [ids.x]: x, [PlatformChainID]: p, [ids.c]: c };
}
