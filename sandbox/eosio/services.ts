/*
 * Answers HTTP requests for the EOS and FIO networks inside the sandbox. A node request is matched
 * by its path to an endpoint function, which gets the network's chain from the world of that
 * request, so a service holds no chain itself. The proxies and prices are constants, and only the
 * times of the price history depend on the query.
 */
import type { Chain } from '../norvix/chain';
import { getAbi } from '../norvix/node/accounts';
import { respond } from '../norvix/node/node';
import type { Endpoints } from '../norvix/node/nodeRequest';
import { getTableRows } from '../norvix/node/tables';
import type { Service } from '../service';
import { fieldsOf } from '../services/fieldsOf';
import { Refusal } from '../services/refusal';
import { routes } from '../services/routes';
import { SCHEDULED_TRANSACTIONS } from './eos';
import { CIRCULATING_SUPPLY, fioEndpoints } from './fio';
import { OTHER_NETWORKS } from './networks';

const DAY_MS = 86_400_000;

const commonEndpoints: Endpoints<Chain<string>> = {
  '/v1/chain/get_abi': getAbi,
  '/v1/chain/get_table_rows': getTableRows,
};

/**
 * Transaction ids are compared as strings, and `lower_bound` itself is included. All matches come
 * in one response, so `more` stays empty.
 */
const eosEndpoints: Endpoints<Chain<string>> = {
  '/v1/chain/get_scheduled_transactions': (_, request) => ({
    transactions: SCHEDULED_TRANSACTIONS.filter(
      ({ trx_id }) => trx_id >= request.string('lower_bound'),
    ),
    more: '',
  }),
};

/** One service for each network, which responds for all of the network's nodes. */
const nodes = OTHER_NETWORKS.map((network): Service => {
  // Any network other than 'eos' gets the endpoints of FIO.
  const ownEndpoints = network === 'eos' ? eosEndpoints : fioEndpoints;
  const endpoints = { ...commonEndpoints, ...ownEndpoints };
  return {
    name: `eosio/${network}`,
    // The path /node1/v1/chain/get_abi becomes /v1/chain/get_abi, so the endpoints need no entry
    // for each node.
    handle: ({ path, body, world }) =>
      respond(endpoints, world.eosio.get(network), path.replace(/^\/node\d/, ''), body),
  };
});

const PROXIES = [{ owner: 'carol', name: 'Carol votes', rank: 1 }];

const proxyDirectory = routes({
  'GET /vote/proxy': () => ({ proxies: PROXIES }),
  'GET /vote/proxy/*': (_, account) => {
    const proxy = PROXIES.find(({ owner }) => owner === account);
    if (!proxy) throw new Refusal(`${account} is not a proxy`, undefined, 404);
    return { proxy };
  },
});

/** Responds to the two queries that clients send: the yield of REX and its price history. */
function respondToGraphql(query: string) {
  const compact = query.replace(/\s+/g, ' ');
  if (compact === 'query { mainnet_mpr { mpr } }') {
    return { data: { mainnet_mpr: [{ mpr: -3.5 }] } };
  }
  const chart =
    /^query { mainnet_pricechart\(args: { from_time: "(.+)", to_time: "(.+)" }\) { t o h l c } }$/;
  // An unknown query leaves both undefined, and an unreadable date becomes NaN. The check below
  // turns either into an error.
  const [from, to] = chart.exec(compact)?.slice(1).map(Date.parse) ?? [];
  // GraphQL reports errors with the status 200.
  if (!from || !to) return { errors: [{ message: 'field not found in type: query_root' }] };
  // Only full days count: a range of 60 hours gives two points, at its start and 24 hours later.
  const mainnet_pricechart = Array.from({ length: Math.floor((to - from) / DAY_MS) }, (_, day) => ({
    t: new Date(from + day * DAY_MS).toISOString(),
    o: 0.000125,
    h: 0.000126,
    l: 0.000124,
    c: 0.000125,
  }));
  return { data: { mainnet_pricechart } };
}

/** The services of EOS and FIO. Only the libraries in `libs` call them, and no screen of the wallet. */
export const eosioServices: Service[] = [
  ...nodes,
  { name: 'eosio/fio/site', handle: routes({ 'GET /circulating': () => CIRCULATING_SUPPLY }) },
  { name: 'eosio/proxies', handle: proxyDirectory },
  {
    name: 'explorer-api/graphql',
    handle: routes({
      'POST /v1alpha1/graphql': ({ body }) => respondToGraphql(String(fieldsOf(body).query)),
    }),
  },
];
