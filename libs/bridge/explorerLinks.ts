import { type ChainAddresses, chainAddresses } from '@libs/chain-constants/addresses';
import { Chains } from './enums';

type Explorer = (addresses: ChainAddresses) => string;

function link(explorer: Explorer, path: string) {
  return (transactionId: string): string => explorer(chainAddresses()) + path + transactionId;
}

function linkWithTraces(explorer: Explorer, path: string) {
  const page = link(explorer, path);
  return (transactionId: string, traces?: boolean): string =>
    page(transactionId) + (traces ? '?tab=traces' : '');
}

const multiCoin: Explorer = (at) => at.explorers.multiCoin;
const multiCoinTest: Explorer = (at) => at.explorers.multiCoinTest;

/** Functions that return the URL of a transaction in each chain's block explorer. */
export const explorerLinkByChain = {
  [Chains.BitcoinMainnet]: link((at) => at.explorers.bitcoin, '/btc/tx/'),
  [Chains.BitcoinTestnet]: link((at) => at.explorers.bitcoinTest, '/testnet/tx/'),
  [Chains.EthereumMainnet]: link((at) => at.evm.ethereum.explorer, '/tx/'),
  [Chains.EthereumSepolia]: link((at) => at.evm.sepolia.explorer, '/tx/'),
  [Chains.LitecoinMainnet]: link(multiCoin, '/litecoin/transaction/'),
  [Chains.LitecoinTestnet]: link(multiCoinTest, '/litecoin/testnet/blockHash/'),
  [Chains.BitcoinCashMainnet]: link(multiCoin, '/bitcoin-cash/transaction/'),
  [Chains.BitcoinCashTestnet]: link(multiCoinTest, '/bitcoin-cash/testnet/blockHash/'),
  [Chains.StellarMainnet]: link(multiCoin, '/stellar/transaction/'),
  [Chains.StellarTestnet]: link((at) => at.explorers.stellarTest, '/tx/'),
  [Chains.NorvixMainnet]: linkWithTraces((at) => at.sites.norvixExplorer, '/transaction/'),
  [Chains.NorvixTestnet]: linkWithTraces((at) => at.sites.norvixExplorerTest, '/transaction/'),
  [Chains.PolkadotMainnet]: link((at) => at.explorers.polkadot, '/extrinsic/'),
  [Chains.BinanceBEP2]: link((at) => at.explorers.binanceBep2, '/txs/'),
  [Chains.BinanceBEP20]: link((at) => at.explorers.binanceBep20, '/tx/'),
  [Chains.EosMainnet]: link((at) => at.explorers.eos, '/transaction/'),
  [Chains.EosTestnet]: link((at) => at.explorers.eosTest, '/transaction/'),
  [Chains.HederaMainnet]: link((at) => at.explorers.hedera, '/transactions/'),
  [Chains.HederaTestnet]: link((at) => at.explorers.hederaTest, '/transactions/'),
  [Chains.DogeMainnet]: link(multiCoin, '/dogecoin/transaction/'),
  [Chains.CardanoMainnet]: link((at) => at.explorers.cardano, '/en/transaction?id='),
  [Chains.AvalancheXChain]: link((at) => at.explorers.avalancheX, '/blockchain/x/tx/'),
  [Chains.AvalancheCChain]: link((at) => at.explorers.avalancheC, '/tx/'),
  [Chains.PolygonMainnet]: link((at) => at.explorers.polygon, '/tx/'),
  [Chains.TerraMainnet]: link((at) => at.explorers.terra, '/?#/tx/'),
  [Chains.RippleMainnet]: link((at) => at.explorers.ripple, '/tx/'),
  [Chains.SolanaMainnet]: link((at) => at.explorers.solana, '/tx/'),
  [Chains.XDCMainnet]: link((at) => at.explorers.xdc, '/txs/'),
  // One explorer serves both networks.
  [Chains.TavroXTestnet]: link((at) => at.tavro.main.scan, '/tx/'),
  [Chains.TavroCMainnet]: link((at) => at.tavro.main.scan, '/tx/'),
  [Chains.TavroCTestnet]: link((at) => at.tavro.test.scan, '/tx/'),
  [Chains.TavroL2Mainnet]: link((at) => at.evm.tavrol2.explorer, '/tx/'),
  [Chains.TavroL2Testnet]: link((at) => at.evm['tavrol2-test'].explorer, '/tx/'),
} satisfies Record<Chains, (transactionId: string) => string>;

export function norvixExplorerTxUrl(chain: string, id: string, traces?: boolean): string {
  const network = chain === 'norvix' ? Chains.NorvixMainnet : Chains.NorvixTestnet;
  return explorerLinkByChain[network](id, traces);
}
