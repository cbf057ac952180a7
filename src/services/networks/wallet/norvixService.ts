import { initializeConstants, type WrapConstants } from '@libs/bridge/wrapConstants';
import type { ApiClass } from '@libs/chain-api/apiClass';
import type { Location } from '@libs/chain-api/walletServices';
import { getErrorMessage } from '@/lib/errors';
import { accountInfoService } from '@/services/accounts/accountInfoService';
import { convertNorvixPhraseToPvtKey, convertToNorvixPvtKey } from '@/services/keys/conversions';
import { EBlockchains, type NorvixChainName } from '@/types/chains';
import type { RepositorySet } from '@/types/repositories';
import type { StoreHandle } from '@/types/state';
import { WalletServiceBase } from './walletServiceBase';

type ChainClient = Pick<ApiClass, 'currentLocation'>;

// biome-ignore format: one list
export const OFAC_COUNTRIES: readonly string[] = [
  'AF', 'BY', 'MM', 'CF', 'CI', 'CU', 'CD', 'ET', 'HK', 'IR', 'IQ', 'LR', 'LB',
  'LY', 'ML', 'NI', 'KP', 'RU', 'SO', 'SD', 'SS', 'SY', 'UA', 'VE', 'YE', 'ZW',
];

export class NorvixService extends WalletServiceBase<'NORVIX', NorvixChainName> {
  readonly isNorvixWallet = true;
  readonly isTavroWallet = false;
  readonly isEVMWallet = false;
  /** No private key is needed, since accounts are found on the chain by their public keys. */
  readonly isPvtKeyRequiredForInit = false;

  /** The location of the device according to its IP address. */
  kycIpInfo?: Location;
  private chainClient?: ChainClient;
  private bridge?: WrapConstants;

  constructor(chainName: NorvixChainName) {
    super(chainName, EBlockchains.NORVIX);
  }

  async initialize(chainClient: ChainClient): Promise<void> {
    this.chainClient = chainClient;
  }

  /** The coins and contracts of the bridge, created on first use. Undefined until `initialize`. */
  get wrapConstants(): WrapConstants | undefined {
    if (this.chainClient) this.bridge ??= initializeConstants(this.chainName);
    return this.bridge;
  }

  async initApp(repositories: RepositorySet, store: StoreHandle): Promise<void> {
    repositories.transaction.setStoreToSignatureProvider(store);
    await accountInfoService.initialize(repositories, this.chainName);
  }

  parseKeyToWalletType = convertToNorvixPvtKey;
  protected keyOfPhrase = convertNorvixPhraseToPvtKey;

  /**
   * Checks in the background where the device is. If that fails, the last known location counts, and
   * without one the user is not restricted.
   */
  async checkIpInfo(onRestricted: () => void): Promise<void> {
    this.locate(onRestricted).catch((error) =>
      debug.error('Error while checkIpInfo', getErrorMessage(error)),
    );
  }

  private async locate(onRestricted: () => void): Promise<void> {
    const location = await this.chainClient?.currentLocation();
    if (!location) return;
    this.kycIpInfo = location;
    if (this.isOFACCountry) onRestricted();
  }

  get isOFACCountry(): boolean {
    return OFAC_COUNTRIES.includes(this.kycIpInfo?.country_code ?? '');
  }

  isNYResident(): boolean {
    return this.kycIpInfo?.country_code === 'US' && this.kycIpInfo.region_code === 'NY';
  }
}
