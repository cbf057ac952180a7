import { translate } from '@/translations/translate';
import { fetchCharts, fetchMarkets } from '../exchangeData';
import { RepositoryBase } from '../repositoryBase';

/** The base of the Tavro and EVM repositories. The repositories of one network share one open wallet. */
export class KeyWalletRepository<Wallet> extends RepositoryBase {
  protected wallet?: Wallet;

  get isWalletInitialized(): boolean {
    return this.wallet !== undefined;
  }

  setWallet(wallet: Wallet): void {
    this.wallet = wallet;
  }

  protected requireWallet(): Wallet {
    if (!this.wallet) throw new Error(translate('errors.noAuthKeys'));
    return this.wallet;
  }
}

export class ChartsRepository<Wallet> extends KeyWalletRepository<Wallet> {
  fetchCharts = fetchCharts;
}

export class MarketsRepository<Wallet> extends KeyWalletRepository<Wallet> {
  fetchMarkets = fetchMarkets;
}
