/*
 * Holds the services that fit the current network in one shared object. `initialize` reads the
 * saved network name, `initServices` chooses the classes of its family, and the results replace
 * the fields. A switch therefore consists of saving another name and calling `initialize` again.
 * The push service is the exception: it is created once and given the whole object, through which
 * it can reach the constants of the network in use.
 */
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { target } from '@/platform/target';
import { AuthUtilsEVM } from '@/services/accounts/authUtils/authUtilsEVM';
import { AuthUtilsNorvix } from '@/services/accounts/authUtils/authUtilsNorvix';
import {
  isEVMChain,
  isNorvixChain,
  isTavroChain,
  isUnavailableChain,
} from '@/services/networks/chainFamilies';
import { EVMConstants } from '@/services/networks/constants/evmConstants';
import { NorvixConstants } from '@/services/networks/constants/norvixConstants';
import { TavroConstants } from '@/services/networks/constants/tavroConstants';
import { config } from '@/services/networks/evmChains';
import { EVMService } from '@/services/networks/wallet/evmService';
import { NorvixService } from '@/services/networks/wallet/norvixService';
import { TavroService } from '@/services/networks/wallet/tavroService';
import { LanguageService } from '@/services/preferences/languageService';
import { SettingsManager } from '@/services/preferences/settingsManager';
import { SettingsStorage } from '@/services/preferences/settingsStorage';
import { createCleverTap } from '@/services/reporting/push';
import { type ChainName, NETWORK_DICT, type NetworkDictEntry, TEST_CHAINS } from '@/types/chains';
import type { OneOf } from '@/types/oneOf';
import { EStoreKeys } from '@/types/storeKeys';
import { norvixWebConstants } from './web/norvixWebConstants';

export type WalletService = OneOf<NorvixService | TavroService | EVMService>;
export type ChainConstants = OneOf<NorvixConstants | TavroConstants | EVMConstants>;
export type AuthUtils = OneOf<AuthUtilsNorvix | AuthUtilsEVM>;

interface FamilyServices {
  wallet: WalletService;
  constants: ChainConstants;
  authUtils: AuthUtils;
}

/** A placeholder until `initialize`. All its members are undefined, so code may read them early. */
const uninitialized = <Service>() => Object.freeze({}) as Service;

/**
 * The services of the current network. Each start and each switch of the network replaces all of
 * them: read a member when it is needed, and never keep it.
 */
class AppService implements FamilyServices {
  constants = uninitialized<ChainConstants>();
  wallet = uninitialized<WalletService>();
  authUtils = uninitialized<AuthUtils>();
  settingsManager = uninitialized<SettingsManager>();
  languageService = uninitialized<LanguageService>();

  /**
   * Undefined if no name is saved or this build can't open the saved one. `chainName` then gives
   * the default of the platform.
   */
  private storedChainName?: string;
  private readonly clevertapService = createCleverTap(this);

  get chainName(): ChainName {
    const initial = target === 'web' ? norvixWebConstants.CHAIN : config.defaultChainName;
    // `initialize` throws if this string is not the name of a network.
    return (this.storedChainName ?? initial) as ChainName;
  }

  async initialize(): Promise<void> {
    const stored = (await AsyncWrapperStorage.getItem(EStoreKeys.ChainNameKey)) ?? undefined;
    // A network that this build can't open is ignored, but stays saved for a build that can.
    this.storedChainName = stored && isUnavailableChain(stored) ? undefined : stored;
    const settings = await SettingsStorage.getInstance();
    // All three are built before the first field is assigned. For an unknown name this throws, and
    // the services of the previous network remain, although `chainName` already gives the new
    // name.
    const { wallet, constants, authUtils } = this.initServices();
    this.wallet = wallet;
    this.constants = constants;
    this.authUtils = authUtils;
    this.settingsManager = new SettingsManager(settings);
    this.languageService = await LanguageService.create(settings);
    await this.settingsManager.initialize();
    // Must follow the assignment of `constants`: it can report accounts to the push service, which
    // takes its property name from there.
    await this.authUtils.initialize();
  }

  initServices(): FamilyServices {
    const name: string = this.chainName;
    const { clevertapService } = this;
    if (isNorvixChain(name)) {
      const constants = new NorvixConstants(name);
      const authUtils = new AuthUtilsNorvix(clevertapService, constants);
      return { wallet: new NorvixService(name), constants, authUtils };
    }
    // Gets no network name, because all Tavro and EVM networks work on the same saved accounts.
    const authUtils = new AuthUtilsEVM(clevertapService);
    if (isTavroChain(name)) {
      // A function rather than a value, because at this point `settingsManager` is still the
      // placeholder or the one from before the switch. An undefined setting counts as the Norvix
      // path, and only `false` selects the other one, as in `walletAddressOf`.
      const isOnNorvixDerivationPath = () => this.settingsManager.isNVXDerivationActive !== false;
      const wallet = new TavroService(name, isOnNorvixDerivationPath);
      return { wallet, constants: new TavroConstants(name), authUtils };
    }
    if (isEVMChain(name)) {
      return { wallet: new EVMService(name), constants: new EVMConstants(name), authUtils };
    }
    // Reached by a saved name that belongs to no family, such as 'Norvix' with a capital letter.
    throw new Error(`Error during wallet initialization, ${name} is not supported`);
  }

  /** The networks that the user can choose from. */
  get networkDict(): readonly NetworkDictEntry[] {
    const withTestNetworks = this.settingsManager.isTestNetworksEnabled;
    // An unavailable network is dropped whatever the setting, and a test network also while the
    // setting is off. Before `initialize` the setting is undefined, which hides test networks too.
    return NETWORK_DICT.filter(
      ({ key }) => !isUnavailableChain(key) && (withTestNetworks || !TEST_CHAINS.includes(key)),
    );
  }
}

export const appService = new AppService();
