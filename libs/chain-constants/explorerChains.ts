import { builtWhenRead } from './builtWhenRead';
import { chainSettings } from './chainSettings';

export interface ExplorerChainEntry {
  key: string;
  text: string;
  /** The URL of the explorer for this network. */
  value: string;
  /** The path of the network's logo on the explorer's site. */
  image: string;
  testnet?: true;
}

type ListedChain =
  | 'norvix-test'
  | 'local'
  | 'wax-test'
  | 'fio-test'
  | 'jungle3'
  | 'kylin'
  | 'norvix'
  | 'eos'
  | 'wax'
  | 'fio';

function chain(key: ListedChain, text: string, value: string, logo: string): ExplorerChainEntry {
  return { key, text, value, image: `/img/chains/${logo}.png` };
}

function testChain(...details: Parameters<typeof chain>): ExplorerChainEntry {
  return { ...chain(...details), testnet: true };
}

const sites = () => chainSettings().sites;
const eosio = () => chainSettings().eosio;

/** The networks in the block explorer, test networks first. */
export const chainInfo = builtWhenRead<Record<ListedChain, ExplorerChainEntry>>({
  'norvix-test': () =>
    testChain('norvix-test', 'NVX Network Testnet', sites().norvixExplorerTest, 'norvix'),
  local: () => testChain('local', 'Local Testnet', eosio().local.site, 'local'),
  'wax-test': () => testChain('wax-test', 'WAX Testnet', eosio()['wax-test'].site, 'wax'),
  'fio-test': () => testChain('fio-test', 'FIO Testnet', eosio()['fio-test'].site, 'fio'),
  jungle3: () => testChain('jungle3', 'Jungle3 Testnet', eosio().jungle3.site, 'jungle'),
  kylin: () => testChain('kylin', 'Kylin Testnet', eosio().kylin.site, 'kylin'),
  norvix: () => chain('norvix', 'NVX Network', sites().norvixExplorer, 'norvix'),
  eos: () => chain('eos', 'EOS', eosio().eos.site, 'eos'),
  wax: () => chain('wax', 'WAX', eosio().wax.site, 'wax'),
  fio: () => chain('fio', 'FIO', eosio().fio.site, 'fio'),
});
