/*
 * Builds the web address of a transaction in the block explorer of its chain. Each entry of the
 * table is a function made from two parts: a selector that picks the explorer's base address from
 * the settings, and the path in front of the transaction id. The settings are read when a link is
 * requested, not when the table is created. `norvixExplorerTxUrl` chooses between the two Norvix
 * entries, which can also open the traces tab.
 */
import { type ChainSettings, chainSettings } from '@libs/chain-constants/chainSettings';
import { Chains } from './enums';

/** Returns the URL of a block explorer from the settings. */
type Explorer = (settings: ChainSettings) => string;

/**
 * Joins the parts as they are, without adding a slash or encoding the id. The path must therefore
 * end exactly where the id begins: '/tx/' and "abc" give '/tx/abc', and '/en/transaction?id='
 * gives '/en/transaction?id=abc'.
 */
function linkTo(explorer: Explorer, path: string) {
  // Calling `chainSettings` outside this inner function would read the settings while the module
  // loads and keep that result for every later link.
  return (transactionId: string): string => explorer(chainSettings()) + path + transactionId;
}

function linkWithTraces(explorer: Explorer, path: string) {
  const urlOf = linkTo(explorer, path);
  // The suffix starts a query, so it suits paths that have none of their own. Since `traces` is
  // optional, these functions still fit the table's common type.
  return (transactionId: string, traces?: boolean): string =>
    urlOf(transactionId) + (traces ? '?tab=traces' : '');
}

/**
 * Several chains share this explorer, so the coin has to be named in the path.
 */
const multiCoin: Explorer = ({ explorers }) => explorers.multiCoin;
const multiCoinTest: Explorer = ({ explorers }) => explorers.multiCoinTest;

/** Functions that return the URL of a transaction in each chain's block explorer. */
export const explorerLinkByChain = {
  [Chains.BitcoinMainnet]: linkTo(({ explorers }) => explorers.bitcoin, '/btc/tx/'),
  [Chains.BitcoinTestnet]: linkTo(({ explorers }) => explorers.bitcoinTest, '/testnet/tx/'),
  [Chains.EthereumMainnet]: linkTo(({ evm }) => evm.ethereum.explorer, '/tx/'),
  [Chains.EthereumSepolia]: linkTo(({ evm }) => evm.sepolia.explorer, '/tx/'),
  [Chains.LitecoinMainnet]: linkTo(multiCoin, '/litecoin/transaction/'),
  [Chains.LitecoinTestnet]: linkTo(multiCoinTest, '/litecoin/testnet/blockHash/'),
  [Chains.BitcoinCashMainnet]: linkTo(multiCoin, '/bitcoin-cash/transaction/'),
  [Chains.BitcoinCashTestnet]: linkTo(multiCoinTest, '/bitcoin-cash/testnet/blockHash/'),
  [Chains.StellarMainnet]: linkTo(multiCoin, '/stellar/transaction/'),
  [Chains.StellarTestnet]: linkTo(({ explorers }) => explorers.stellarTest, '/tx/'),
  [Chains.NorvixMainnet]: linkWithTraces(({ sites }) => sites.norvixExplorer, '/transaction/'),
  [Chains.NorvixTestnet]: linkWithTraces(({ sites }) => sites.norvixExplorerTest, '/transaction/'),
  [Chains.PolkadotMainnet]: linkTo(({ explorers }) => explorers.polkadot, '/extrinsic/'),
  [Chains.BinanceBEP2]: linkTo(({ explorers }) => explorers.binanceBep2, '/txs/'),
  [Chains.BinanceBEP20]: linkTo(({ explorers }) => explorers.binanceBep20, '/tx/'),
  [Chains.EosMainnet]: linkTo(({ explorers }) => explorers.eos, '/transaction/'),
  [Chains.EosTestnet]: linkTo(({ explorers }) => explorers.eosTest, '/transaction/'),
  [Chains.HederaMainnet]: linkTo(({ explorers }) => explorers.hedera, '/transactions/'),
  [Chains.HederaTestnet]: linkTo(({ explorers }) => explorers.hederaTest, '/transactions/'),
  [Chains.DogeMainnet]: linkTo(multiCoin, '/dogecoin/transaction/'),
  [Chains.CardanoMainnet]: linkTo(({ explorers }) => explorers.cardano, '/en/transaction?id='),
  [Chains.AvalancheXChain]: linkTo(({ explorers }) => explorers.avalancheX, '/blockchain/x/tx/'),
  [Chains.AvalancheCChain]: linkTo(({ explorers }) => explorers.avalancheC, '/tx/'),
  [Chains.PolygonMainnet]: linkTo(({ explorers }) => explorers.polygon, '/tx/'),
  [Chains.TerraMainnet]: linkTo(({ explorers }) => explorers.terra, '/?#/tx/'),
  [Chains.RippleMainnet]: linkTo(({ explorers }) => explorers.ripple, '/tx/'),
  [Chains.SolanaMainnet]: linkTo(({ explorers }) => explorers.solana, '/tx/'),
  [Chains.XDCMainnet]: linkTo(({ explorers }) => explorers.xdc, '/txs/'),
  // The test network's X-Chain is in the main network's explorer.
  [Chains.TavroXTestnet]: linkTo(({ tavro }) => tavro.main.scan, '/tx/'),
  [Chains.TavroCMainnet]: linkTo(({ tavro }) => tavro.main.scan, '/tx/'),
  [Chains.TavroCTestnet]: linkTo(({ tavro }) => tavro.test.scan, '/tx/'),
  [Chains.TavroL2Mainnet]: linkTo(({ evm }) => evm.tavrol2.explorer, '/tx/'),
  [Chains.TavroL2Testnet]: linkTo(({ evm }) => evm['tavrol2-test'].explorer, '/tx/'),
} satisfies Record<Chains, (transactionId: string) => string>;

/**
 * Any name other than exactly 'norvix' leads to the test network, including an empty one.
 */
export function norvixExplorerTxUrl(chain: string, id: string, traces?: boolean): string {
  const network = chain === 'norvix' ? Chains.NorvixMainnet : Chains.NorvixTestnet;
  // The second argument compiles because `satisfies` keeps the type of each entry. Declaring the
  // table as a `Record` would reduce all entries to functions of one argument.
  return explorerLinkByChain[network](id, traces);
}
