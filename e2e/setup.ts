import { browserBundle } from '../scripts/bundle';

/** Builds the browser bundle once, before the workers start. */
export default async function setup(): Promise<void> {
  process.env.E2E_BUNDLE = await browserBundle();
}
