import type { Chain } from '../norvix/chain';
import { producers } from '../norvix/contracts/staking';
import type { NetworkName } from '../norvix/genesis';
import type { Service, ServiceRequest } from '../service';
import { asDfuse } from './dfuse';
import { exactJson } from './exactJson';
import { findActions, findCreator, findTransaction } from './indexer';
import { perNetwork } from './perNetwork';
import { Refusal } from './refusal';
import { originOf, queryNumber, routes } from './routes';
import { listTokens } from './tokenList';

/** What a producer calls itself: "Oakridge BP" of "oakridgebp". */
function candidateName(owner: string): string {
  const words = owner.replace(/(blocks|chain|node|labs|bridge|bp)$/, ' $1').split(' ');
  const capital = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);
  return words.map((word) => (word === 'bp' ? 'BP' : capital(word))).join(' ');
}

/** A page of the producers, those with the most votes first. */
function producerPage(chain: Chain, { query }: ServiceRequest, origin: string) {
  const perPage = queryNumber(query, 'perPage', 50);
  const first = (queryNumber(query, 'pageNum', 1) - 1) * perPage;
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

/** Whatever the history indexer answers, asked through the explorer. */
function asIndexer(chain: Chain, { query }: ServiceRequest) {
  const options: Record<string, unknown> = JSON.parse(query.get('options') || '{}');
  const texts = Object.entries(options).map(([key, value]) => [key, String(value)]);
  const asked = new URLSearchParams([...texts, ['account', query.get('account') ?? '']]);
  switch (query.get('type')) {
    case 'get_actions':
      return exactJson(findActions(chain, asked));
    case 'get_transaction':
      return exactJson(findTransaction(chain, query.get('id') ?? ''));
    case 'get_creator':
      return findCreator(chain, query.get('account') ?? '');
    default:
      throw new Refusal(`Unknown type ${query.get('type')}`);
  }
}

function explorerOf(network: NetworkName): Service[] {
  const chainOf = ({ world }: ServiceRequest) => world.norvix[network];
  const tokensOf = (request: ServiceRequest, of: NetworkName) =>
    listTokens(request.world.norvix[of], request.world.prices, originOf(request));
  const base = `explorer-api/${network}`;
  return [
    {
      name: base,
      handle: routes({
        'GET /producers': (request) => producerPage(chainOf(request), request, originOf(request)),
        'GET /hyperion': (request) => asIndexer(chainOf(request), request),
        'GET /dfuse': (request) => asDfuse(chainOf(request), request.query),
        'GET /kyc': ({ world, query }) => world.kyc[network].read(query),
        'POST /kyc': ({ world, body }) => world.kyc[network].apply(world.norvix[network], body),
      }),
    },
    {
      name: `${base}/tokens`,
      handle: routes({
        // One address lists the tokens of either network.
        'GET ': (request) => {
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

export const explorerServices: Service[] = [
  { name: 'explorer-api', handle: () => undefined },
  ...Object.values(perNetwork(explorerOf)).flat(),
];
