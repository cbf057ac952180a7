/*
 * Serves the explorer's producers, tokens, exchange rates and identity checks, and passes queries
 * on to two indexers. For those, the path chooses the indexer and the query's `type` chooses the
 * operation; an unknown type is refused. The network in a service's path decides which chain is
 * read, except for the full token list, where the query decides.
 */
import type { Chain } from '../norvix/chain';
import { producers } from '../norvix/contracts/staking';
import type { NetworkName } from '../norvix/genesis';
import { baseService, type Service, type ServiceRequest } from '../service';
import { callDfuse } from './dfuse';
import { exactJson } from './exactJson';
import { findActions, findCreator, findTransaction } from './indexer';
import { perNetwork } from './perNetwork';
import { Refusal } from './refusal';
import { originOf, queryNumber, routes } from './routes';
import { listTokens } from './tokenList';

/** Returns a producer's display name, for example "Oakridge BP" for the account "oakridgebp". */
function candidateName(owner: string): string {
  // A space is put before a known ending, so "oakridgebp" becomes "oakridge bp" and is then
  // capitalised word by word. A name without such an ending stays a single word.
  const words = owner.replace(/(blocks|chain|node|labs|bridge|bp)$/, ' $1').split(' ');
  const capital = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);
  return words.map((word) => (word === 'bp' ? 'BP' : capital(word))).join(' ');
}

/** Returns a page of the list of producers. Those with the most votes come first. */
function producerPage(chain: Chain, { query }: ServiceRequest, origin: string) {
  const perPage = queryNumber(query, 'perPage', 50);
  // Pages are counted from 1, so page 2 with 50 entries per page starts at index 50.
  const first = (queryNumber(query, 'pageNum', 1) - 1) * perPage;
  // The whole list is sorted and ranked before the page is cut out of it. A rank therefore holds
  // across pages: the second page of 50 starts with rank 51.
  const ranked = chain
    .rows('eosio', producers)
    .sort((a, b) => Number(b.total_votes) - Number(a.total_votes))
    .map(({ owner, total_votes, is_active, url }, i) => ({
      rank: i + 1,
      owner,
      candidate_name: candidateName(owner),
      logo: `${origin}/images/producers/${owner}.svg`,
      total_votes,
      is_active: Number(is_active),
      url,
    }));
  return { producers: ranked.slice(first, first + perPage), total: ranked.length };
}

/** Handles a request to the history indexer that is sent through the explorer's server. */
function callIndexer(chain: Chain, request: ServiceRequest) {
  const account = request.query.get('account') ?? '';
  // `||` also covers an empty parameter, which JSON.parse would reject with an error.
  const options: Record<string, unknown> = JSON.parse(request.query.get('options') || '{}');
  const parameters = Object.entries(options).map(([key, value]) => [key, String(value)]);
  // The indexer's functions read URL parameters, so the JSON options are flattened into text. The
  // options {"limit":20} with the account "alice" become limit=20&account=alice.
  const query = new URLSearchParams([...parameters, ['account', account]]);
  switch (request.query.get('type')) {
    case 'get_actions':
      return exactJson(findActions(chain, query));
    case 'get_transaction':
      return exactJson(findTransaction(chain, request.query.get('id') ?? ''));
    case 'get_creator':
      return findCreator(chain, account);
    default:
      throw new Refusal(`Unknown type ${request.query.get('type')}`);
  }
}

function explorerOf(network: NetworkName): Service[] {
  const chainOf = ({ world }: ServiceRequest) => world.norvix[network];
  const tokensOf = (request: ServiceRequest, name: NetworkName) =>
    listTokens(request.world.norvix[name], request.world.prices, originOf(request));
  const base = `explorer-api/${network}`;
  return [
    {
      name: base,
      handle: routes({
        'GET /producers': (request) => producerPage(chainOf(request), request, originOf(request)),
        'GET /hyperion': (request) => callIndexer(chainOf(request), request),
        'GET /dfuse': (request) => callDfuse(chainOf(request), request.query),
        'GET /kyc': ({ world, query }) => world.kyc[network].read(query),
        'POST /kyc': ({ world, body }) => world.kyc[network].apply(world.norvix[network], body),
      }),
    },
    {
      name: `${base}/tokens`,
      handle: routes({
        // The wallet uses the main network's URL for both networks, and names the network in the query.
        'GET ': (request) => {
          // A missing or different value of `chain` means the main network.
          const isTest = request.query.get('chain') === 'norvix-test';
          return tokensOf(request, isTest ? 'norvix-test' : 'norvix');
        },
        'GET /*': (request, id) =>
          tokensOf(request, network).filter(
            ({ symbol, account }) => id === `${symbol}-${network}-${account}`,
          ),
      }),
    },
    {
      name: `${base}/forex`,
      handle: routes({ 'GET /USD': ({ world }) => world.prices.rates }),
    },
  ];
}

/**
 * The networks share one base service, so it is added here once and not in `explorerOf`, which
 * runs for each network.
 */
export const explorerServices: Service[] = [
  baseService('explorer-api'),
  ...Object.values(perNetwork(explorerOf)).flat(),
];
