/*
 * Talks to the service that verifies identities: it lists the countries, submits applications and
 * reads an account's status. A status check asks the chain first and the service second, and
 * repeats both while the answer is pending. Missing data is thrown as an error, so callers receive
 * either a usable value or a reason.
 */
import { KycStatus } from '../apiClass';
import type { ChainClient } from '../chainClient';
import { pathPart, urlBuilder } from '../urlBuilder';
import { KYC_COUNTRIES, type KycCountryOption } from './kycCountries';

export interface KycQuery {
  chain: string;
  actor: string;
  expectedTier: string | number;
}

const POLL_INTERVAL_MS = 2000;

const serviceUrl = ({ constants }: ChainClient, chain: string): string =>
  `${constants.SOVEK_API}/${pathPart(chain)}/kyc`;

/** Returns the countries in which the service verifies identities. */
export async function fetchKycCountries(
  client: ChainClient,
  { chain }: { chain: string },
): Promise<KycCountryOption[]> {
  const url = urlBuilder(serviceUrl(client, chain), undefined, { type: 'countries', chain });
  const response = await client.get<{ content?: { id: string }[] }>(url);
  if (!response?.content) throw new Error('Could not fetch KYC countries');
  const offered = new Set(response.content.map(({ id }) => id));
  // Filtering the client's own list keeps its order and texts, and drops ids that it does not
  // know.
  return KYC_COUNTRIES.filter(({ key }) => offered.has(key));
}

async function readStatus(client: ChainClient, { chain, actor, expectedTier }: KycQuery) {
  const [light] = await client.rpc.isLightKYCVerified(actor);
  // Verification on the chain counts for whatever tier was requested and saves the request to the
  // service.
  if (light?.isLightKYCVerified) return KycStatus.PASSED;

  const url = urlBuilder(serviceUrl(client, chain), undefined, { type: 'status', chain, actor });
  const records = await client.get<{ tier: string; status?: KycStatus }[]>(url);
  if (!records?.length) throw new Error('Could not fetch KYC record');
  // Records hold the tier as text, so the number 2 has to become "2" to match.
  const record = records.find(({ tier }) => tier === String(expectedTier));
  if (!record) throw new Error('No kyc data matching tier found');
  if (!record.status) throw new Error('KYC Status not found');
  return record.status;
}

/** Returns an account's status for a tier. It waits while the status is pending. */
export async function checkUserKycStatus(client: ChainClient, query: KycQuery): Promise<KycStatus> {
  // The check is for falsy values, so the number 0 is refused as a tier too.
  if (!query.chain || !query.actor || !query.expectedTier) throw new Error('Invalid parameters');
  for (;;) {
    const status = await readStatus(client, query);
    // FAILED also ends the loop, and an error from `readStatus` leaves it at once.
    if (status !== KycStatus.PENDING) return status;
    await new Promise((resolve) => setTimeout(resolve, POLL_INTERVAL_MS));
  }
}

export async function applyForKyc(
  client: ChainClient,
  params: { chain: string; [member: string]: unknown },
): Promise<unknown> {
  const url = serviceUrl(client, params.chain);
  // `params` comes last, so a `type` among them replaces "apply".
  const response = await client.post(url, { type: 'apply', ...params });
  if (!response) throw new Error('Could not apply for KYC');
  return response;
}
