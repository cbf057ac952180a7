import { PrimaryAssetAlias } from '../networks';
import { Cache } from './cache';
import { fetchJson } from './http';
import type { TavroNetwork } from './network';
import { parseResponse, pricesResponse } from './responses';
import type { AssetDescription, PriceHistory } from './types';

export const PRIMARY_ASSET: AssetDescription = {
  name: 'Tavro',
  symbol: PrimaryAssetAlias,
  denomination: 9,
};

/** Reads the names of a network's assets, and the past prices of its primary asset. */
export class Assets {
  private readonly descriptions = new Cache<AssetDescription>();
  private readonly prices = new Cache<PriceHistory>();

  constructor(private readonly network: TavroNetwork) {}

  getAssetDescriptionSync(assetID: string): AssetDescription {
    const description = this.known(assetID);
    if (!description) throw new Error(`The asset ${assetID} is not known yet`);
    return description;
  }

  async getAssetDescription(assetID: string): Promise<AssetDescription> {
    const read = () => this.network.X.getAssetDescription(assetID);
    return this.known(assetID) ?? this.descriptions.load(assetID, read);
  }

  /** Returns the price history. It grows by one price at midnight UTC, so it is read once per day. */
  getPriceHistory(currency: string): Promise<PriceHistory> {
    const url = `${this.network.urls.prices}/history?currency=${encodeURIComponent(currency)}`;
    const today = new Date().toISOString().slice(0, 10);
    return this.prices.load(`${today} ${currency}`, async () =>
      parseResponse(pricesResponse, await fetchJson(url)),
    );
  }

  /** Compares the id, because the creator of an asset chooses its name and symbol. */
  isPrimary(assetID: string): boolean {
    return assetID === this.network.parameters.X.avaxAssetID;
  }

  private known(assetID: string): AssetDescription | undefined {
    return this.isPrimary(assetID) ? PRIMARY_ASSET : this.descriptions.get(assetID);
  }
}
