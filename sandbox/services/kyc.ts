import type { Chain } from '../norvix/chain';
import { fieldsOf } from './fieldsOf';
import { Refusal } from './refusal';

/** The client's own list has no "XK", so tests see how it handles a country that it does not know. */
const COUNTRIES = ['ZW', 'RS', 'NZ', 'XK', 'GB', 'CS', 'AF'];

/** The explorer's identity verification (KYC). An application is pending until a test decides on it. */
export class KycApplications {
  private readonly byActor = new Map<string, { tier: string; status: string }>();

  read(query: URLSearchParams) {
    const type = query.get('type');
    if (type === 'countries') return { content: COUNTRIES.map((id) => ({ id })) };
    if (type !== 'status') throw new Refusal(`Unknown type ${type}`);
    const application = this.byActor.get(query.get('actor') ?? '');
    return application ? [application] : [];
  }

  apply(chain: Chain, body: unknown) {
    const { type, actor, tier = 1, country } = fieldsOf(body);
    if (type !== 'apply') throw new Refusal(`Unknown type ${type}`);
    if (!chain.storage.account(String(actor))) throw new Refusal('Unknown account');
    if (!COUNTRIES.includes(String(country))) throw new Refusal('Country not supported');
    const application = { tier: String(tier), status: 'PENDING' };
    this.byActor.set(String(actor), application);
    return application;
  }

  decide(actor: string, status: string): void {
    const application = this.byActor.get(actor);
    if (!application) throw new Error(`${actor} has not applied.`);
    application.status = status;
  }
}
