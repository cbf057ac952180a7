import type { ChainName, EBlockchains } from '@/types/chains';
import { validateChainNameWithBlockchain } from '../chainFamilies';
import * as endpoints from '../endpoints';

/** Constants of a network that are known without a request. `family` tells the subclasses apart. */
export abstract class ConstantsCommon<Family extends EBlockchains, Name extends ChainName> {
  abstract readonly isMainnet: boolean;

  constructor(
    protected readonly chainName: Name,
    readonly family: Family,
  ) {
    validateChainNameWithBlockchain(chainName, family);
  }

  protected byNetwork<Value>(main: Value, test: Value): Value {
    return this.isMainnet ? main : test;
  }

  // Services of the Norvix networks that every family uses

  get CHARTS_URL() {
    return this.byNetwork(endpoints.DEX_CHARTS_MAINNET_URL, endpoints.DEX_CHARTS_TESTNET_URL);
  }
  get DEX_MARKETS_URL() {
    return this.byNetwork(endpoints.DEX_MARKETS_MAINNET_URL, endpoints.DEX_MARKETS_TESTNET_URL);
  }
  get NORVIX_FOREX_URL() {
    return this.byNetwork(endpoints.NORVIX_MAINNET_FOREX_URL, endpoints.NORVIX_TESTNET_FOREX_URL);
  }
  /** The response is a list, whose first record contains the price of QOR. */
  get SOVEK_QOR_TOKEN_URL() {
    const network = this.byNetwork('norvix', 'norvix-test');
    return `${endpoints.SOVEK_API_URL}/${network}/tokens/QOR-${network}-xtokens`;
  }
  get TAVRO_PAY_ONRAMP_URL() {
    return this.byNetwork(endpoints.TAVRO_PAY_ONRAMP_PROD_URL, endpoints.TAVRO_PAY_ONRAMP_DEV_URL);
  }
}
