/*
 * Answers the wallet's requests for sign-up, login, features, legal documents, swap fees and
 * exchange rates. The chain decides whether an account exists, and the member store of the same
 * network holds what the service knows about its user. A login issues a token, and accepting
 * documents needs that token to find the account, whereas the requests that read a member name the
 * account in their path.
 */
import type { Chain } from '../../norvix/chain';
import type { NetworkName } from '../../norvix/genesis';
import { baseService, type Service, type ServiceRequest } from '../../service';
import type { World } from '../../world';
import { fieldsOf } from '../fieldsOf';
import { perNetwork } from '../perNetwork';
import type { Prices } from '../prices';
import { Refusal } from '../refusal';
import { routes } from '../routes';
import { listTokens } from '../tokenList';
import { logIn } from './logIn';
import type { Member } from './members';
import { PAY_TOKENS } from './payTokens';
import { signUp } from './signUp';

/**
 * `of` creates a member for a name that it does not know, so the chain has to be asked first.
 * Otherwise a request for an account that does not exist would succeed and leave a new member
 * behind.
 */
function memberOf({ members }: World, chain: Chain, account: string): Member {
  if (chain.storage.account(account)) return members[chain.name].of(account);
  throw new Refusal('User not found', 'not_found', 404);
}

/** Records that the owner of the request's token has accepted the terms or the privacy policy. */
function acceptDocuments({ world, headers, body }: ServiceRequest, chain: Chain) {
  const token = String(headers.authorization ?? '').replace('Bearer ', '');
  // A request without the header arrives here with an empty token. That has no owner, so it gets
  // the same 401 as an unknown token.
  const account = world.members[chain.name].ownerOfToken(token);
  if (!account) throw new Refusal('Unauthorized', 'unauthorized', 401);
  const member = memberOf(world, chain, account);
  const { termsOfService, privacyPolicy } = fieldsOf(body);
  // `member` is the stored object and not a copy, so these assignments last. Only the value true
  // has an effect: with false or a missing field, an earlier acceptance stays in place.
  if (termsOfService === true) member.termsOfService = true;
  if (privacyPolicy === true) member.privacyPolicy = true;
  return statusOf(member);
}

/**
 * Picking the two flags keeps the member's email address and features out of the reply.
 */
const statusOf = ({ termsOfService, privacyPolicy }: Member) => ({ termsOfService, privacyPolicy });

/** Returns the explorer's prices in the identity service's format. */
const exchangeRates = (chain: Chain, prices: Prices) =>
  listTokens(chain, prices, '').map(({ account: contract, symbol, rank, price }) => {
    const marketData = {
      price: price.usd,
      priceChangePercent: price.change_24hr,
      marketCap: price.marketcap_usd,
      volume: price.volume_usd_24h,
    };
    const rate = { counterCurrency: 'USD', ...marketData, timestamp: chain.now() };
    return { contract, symbol, rank, rates: [rate] };
  });

/** The identity service. Its parts are separate, so that each can fail alone in tests. */
function identityOf(network: NetworkName): Service[] {
  const base = `${network}/identity`;
  const chainOf = ({ world }: ServiceRequest) => world.norvix[network];
  const part = (path: string, endpoints: Parameters<typeof routes>[0]): Service => ({
    name: base + path,
    handle: routes(endpoints),
  });
  // The login exists in two versions with the same behaviour. As they belong to different parts, a
  // test can let one fail while the other still works.
  return [
    baseService(base),
    part('/v1/kyc', {
      'GET /ip-info': ({ world }) => world.location,
    }),
    part('/v2/kyc', {
      'GET /by-chain-account/*/available-features': (request, account = '') =>
        memberOf(request.world, chainOf(request), account).features,
    }),
    part('/v2/users', {
      'POST /create': (request) => signUp(request.world, chainOf(request), request.body),
      'POST /login': (request) => logIn(request.world, chainOf(request), request.body),
    }),
    part('/v3/users', {
      'POST /login': (request) => logIn(request.world, chainOf(request), request.body),
    }),
    part('/v1/users', {
      'GET /by-chain-account/*/legal-doc-status': (request, account = '') =>
        statusOf(memberOf(request.world, chainOf(request), account)),
      'PATCH /me/legal-doc-status': (request) => acceptDocuments(request, chainOf(request)),
    }),
    part('/v1/swaps', {
      'POST /calculate-estimated-fee': ({ world, body }) => {
        // The body's `network` is renamed because it would otherwise hide the outer `network`,
        // which selects the bridge and the clock.
        const { currency, network: outsideNetwork } = fieldsOf(body);
        return world.bridge[network].quotes.create(
          String(currency),
          String(outsideNetwork),
          world.norvix[network].now(),
        );
      },
    }),
    part('/v1/chain', {
      'GET /tavro-pay-tokens-map': () => PAY_TOKENS,
      'GET /exchange-rates/info': (request) =>
        exchangeRates(chainOf(request), request.world.prices),
    }),
  ];
}

export const identityServices: Service[] = Object.values(perNetwork(identityOf)).flat();
