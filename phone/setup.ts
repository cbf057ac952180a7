import { phoneBundles } from '../scripts/bundle';

/** Brings the phones' bundles up to date once, before the workers start. */
export default async function setup(): Promise<void> {
  process.env.PHONE_BUNDLES = await phoneBundles();
}
