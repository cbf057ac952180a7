import { chainSettings, norvixSettings } from './chainSettings';

export const DEFAULT_CHAIN = 'eos';
export const DEFAULT_SYMBOL = 'EOS';
export const DEFAULT_SYSTEM_DOMAIN = 'eosio';

/** The names of a network's system contracts, tables and actions. */
export interface ContractConstants {
  EOSIO: string;
  EOSIO_TOKEN: string;
  ACCOUNT_INFO: string;
  PROXY_INFO_ACCOUNT: string | undefined;
  EOSIO_MSIG: string;
  EOSIO_RAM: string;
  EOSIO_STAKE: string;
  EOSIO_PRODS: string;
  EOSIO_NULL: string;
  EOSIO_RAMFEE: string;
  EOSIO_VPAY: string;
  EOSIO_BPAY: string;
  EOSIO_REX: string;
  NEWACCOUNT_NAME_PARAM: string;
  EOSIO_MSIG_APPROVALS_TABLE: string;
  EOSIO_MSIG_PROPOSALS_TABLE: string;
  TRANSFER_ACTION: string;
  DELEGATE_BW_ACTION: string;
  UNDELEGATE_BW_ACTION: string;
  VOTE_PRODUCER_ACTION: string;
  BUY_RAM_ACTION: string;
  BUY_RAM_BYTES_ACTION: string;
  SELL_RAM_ACTION: string;
}

/**
 * Services and names that are the same on every network, or have two versions: one for the Norvix main
 * network, and one for all other networks.
 */
export interface CommonConstants {
  /** The maximum age in seconds of a node's newest block. */
  MAX_RPC_SYNC_SECONDS_BEHIND: number;
  IMAGE_PROXY: string;
  WRAP_CONTRACT: string;
  LEND_CONTRACT: string;
  /** The URL of the explorer's API. */
  SOVEK_API: string;
  /** The URI scheme of signing links. */
  ESR_PROTOCOL: string;
  /** The URL of the identity service, which also has exchange rates and the fees of withdrawals. */
  TAVRO_NORVIX_ENDPOINT: string;
  /** The URL of the over-the-counter service. */
  SWAP_URL: string;
  WRAP_SERVER_URL: string;
}

/** The account of the bridge contract on the Norvix networks. */
export const WRAP_CONTRACT = 'norvix.wrap';

/** Returns the URL of the bridge's server. It is part of the explorer's API. */
export function wrapServerUrl(chainName: string): string {
  const path = chainName === 'norvix' ? 'norvix-wrap-public2' : 'norvix-wrap-testnet-public2';
  return `${chainSettings().explorerApi}/${path}`;
}

const proxyInfoAccounts = new Map([
  ['eos', 'regproxyinfo'],
  ['bos', 'regproxyinfo'],
  ['wax', 'regproxyinfo'],
  ['telos', 'tlsproxyinfo'],
]);

export function getContractConstants(
  chainName: string = DEFAULT_CHAIN,
  systemDomain: string = DEFAULT_SYSTEM_DOMAIN,
): ContractConstants {
  const isFio = chainName === 'fio' || chainName === 'fio-test';
  return {
    EOSIO: systemDomain,
    EOSIO_TOKEN: isFio ? 'fio.token' : `${systemDomain}.token`,
    ACCOUNT_INFO: 'account.info',
    PROXY_INFO_ACCOUNT: proxyInfoAccounts.get(chainName),
    EOSIO_MSIG: `${systemDomain}.msig`,
    EOSIO_RAM: `${systemDomain}.ram`,
    EOSIO_STAKE: `${systemDomain}.stake`,
    EOSIO_PRODS: `${systemDomain}.prods`,
    EOSIO_NULL: `${systemDomain}.null`,
    EOSIO_RAMFEE: `${systemDomain}.ramfee`,
    EOSIO_VPAY: `${systemDomain}.vpay`,
    EOSIO_BPAY: `${systemDomain}.bpay`,
    EOSIO_REX: `${systemDomain}.rex`,
    NEWACCOUNT_NAME_PARAM: chainName.includes('bos') ? 'newact' : 'name',
    EOSIO_MSIG_APPROVALS_TABLE: 'approvals2',
    EOSIO_MSIG_PROPOSALS_TABLE: 'proposal',
    TRANSFER_ACTION: 'transfer',
    DELEGATE_BW_ACTION: 'delegatebw',
    UNDELEGATE_BW_ACTION: 'undelegatebw',
    VOTE_PRODUCER_ACTION: 'voteproducer',
    BUY_RAM_ACTION: 'buyram',
    BUY_RAM_BYTES_ACTION: 'buyrambytes',
    SELL_RAM_ACTION: 'sellram',
  };
}

export function getCommonConstants(chainName: string): CommonConstants {
  const { explorerApi } = chainSettings();
  const { identity, otc } = norvixSettings(chainName);
  return {
    MAX_RPC_SYNC_SECONDS_BEHIND: 20,
    IMAGE_PROXY: `${explorerApi}/image-proxy`,
    WRAP_CONTRACT,
    LEND_CONTRACT: 'lending.brim',
    SOVEK_API: explorerApi,
    ESR_PROTOCOL: chainName === 'norvix' ? 'norvix' : 'norvix-dev',
    TAVRO_NORVIX_ENDPOINT: identity,
    SWAP_URL: otc,
    WRAP_SERVER_URL: wrapServerUrl(chainName),
  };
}
