import { browserBundle } from '../scripts/bundle';

/** Brings the browser bundle up to date once, before the workers start. */
export default async function setup(): Promise<void> {
  process.env.E2E_BUNDLE = await browserBundle();
}
