import { phoneBundles } from '../scripts/bundle';

/** Updates the phones' bundles once, before the workers start. */
export default async function setup(): Promise<void> {
  process.env.PHONE_BUNDLES = await phoneBundles();
}
