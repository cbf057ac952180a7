import { Assets } from '@libs/tavro-client/kit/assets';
import { MainnetConfig, type TavroNetwork } from '@libs/tavro-client/kit/network';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { TAVRO_TOKENS_URL } from '@/services/networks/endpoints';
import { type AccountAsset, NO_PRICE, type TokenListEntry } from '@/types/assets';
import { ETavroChains, TAVRO_SYMBOL, TAVRO_TOKEN_PRECISION } from '@/types/chains';
import { BalancesMissingError } from '../balancesMissingError';
import { fetchTokens } from '../exchangeData';
import { KeyWalletRepository } from '../keyWallet/keyWalletRepository';

const C_CHAIN_DECIMALS = 18;

export class TokensRepository extends KeyWalletRepository<TavroWallet> {
  private readonly assets: Assets;

  constructor(private readonly network: TavroNetwork) {
    super();
    this.assets = new Assets(network);
  }

  /**
   * Returns the balances of X, P and C in this order. Locked and staked funds do not count. If a chain fails, the
   * error contains the balances of the others.
   */
  async getAccountAssets(): Promise<AccountAsset[]> {
    const wallet = this.requireWallet();
    const updates = await Promise.allSettled([
      wallet.updateUtxosX(),
      wallet.updateUtxosP(),
      wallet.updateAvaxBalanceC(),
    ]);
    const { X, P, C } = wallet.getAvaxBalance();
    const rows = [
      [ETavroChains.X, X.unlocked, TAVRO_TOKEN_PRECISION],
      [ETavroChains.P, P.unlocked, TAVRO_TOKEN_PRECISION],
      [ETavroChains.C, C, C_CHAIN_DECIMALS],
    ] as const;
    const assets = rows.map(([chain, amount, decimals]) => ({
      symbol: TAVRO_SYMBOL,
      chain,
      amount: amount.toString(),
      decimals,
    }));
    const failure = updates.find((update) => update.status === 'rejected');
    if (!failure) return assets;
    const updated = assets.filter((_, i) => updates[i]?.status === 'fulfilled');
    throw updated.length > 0 ? new BalancesMissingError(updated, failure.reason) : failure.reason;
  }

  /**
   * Returns the tokens without their contracts, because the service lists the contracts of the corresponding
   * Norvix tokens. On the test network they have no price: with its free coins a buyer could otherwise seem to pay.
   */
  async fetchAllTokens(): Promise<TokenListEntry[]> {
    const isMainnet = this.network.networkID === MainnetConfig.networkID;
    return (await fetchTokens(TAVRO_TOKENS_URL)).map((token) => ({
      ...token,
      account: undefined,
      price: isMainnet ? token.price : NO_PRICE,
    }));
  }

  isPrimaryAsset = (assetId: string) => this.assets.isPrimary(assetId);
  getAssetDescriptionSync = (assetId: string) => this.assets.getAssetDescriptionSync(assetId);
  getAssetDescription = (assetId: string) => this.assets.getAssetDescription(assetId);
  getPriceHistory = (currency: string) => this.assets.getPriceHistory(currency);
}
