import type { BottomTabScreenProps } from '@react-navigation/bottom-tabs';
import type {
  CompositeNavigationProp,
  CompositeScreenProps,
  NavigationProp,
  NavigatorScreenParams,
} from '@react-navigation/native';
import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import type { AuthRecord, CreateAccountParams, DeviceStepResult } from './accounts';
import type { EStakingTypes } from './enums';
import type { NFTTemplateRoutes, SendNFTRouteParams, SendNFTRoutes } from './nftRoutes';
import type { MainRouteParams, PinCodeRouteParams } from './pinCode';
import type { SendRoutes } from './sendRoutes';

/**
 * The routes of every navigator with their parameters, by the names of `EScreens`. Parameters exist
 * only in memory: no URL, log or report contains them.
 */
export type RootRoutes = {
  GetStarted: undefined;
  Start: undefined;
  /** `openActor` is the account that stays open until the sign-up has created another one. */
  NewAccount: { openActor?: string } | undefined;
  ImportAccount: ImportAccountRouteParams | undefined;
  Main: (MainRouteParams & Partial<NavigatorScreenParams<MainRoutes>>) | undefined;
  AccessDenied: undefined;
};

/** The data of the sign-up. Each step adds its own and passes all of it on. */
export interface SignUpRouteParams extends DeviceStepResult {
  username: string;
  publicName: string;
  /** The public key of the new recovery phrase's first key pair. */
  publicKey: string;
  /** Only Android has a PIN. */
  pin?: string;
}

export interface VerifyEmailRouteParams
  extends DeviceStepResult,
    Pick<SignUpRouteParams, 'username' | 'pin'> {
  createAccParams: CreateAccountParams;
  /** The identity service has not responded, so it may not have sent the e-mail with the code. */
  isMailUnconfirmed?: boolean;
}

export type NewAccountRoutes = {
  TermsAndConditions: undefined;
  Username: undefined;
  PublicName: Pick<SignUpRouteParams, 'username'>;
  SelectDevice: Pick<SignUpRouteParams, 'username' | 'publicName'>;
  RecoveryPhrase: Omit<SignUpRouteParams, 'publicKey' | 'pin'>;
  VerifyPhrase: SignUpRouteParams & { phrase: string };
  AccountBackupComplete: SignUpRouteParams;
  CreateAccount: SignUpRouteParams;
  VerifyEmail: VerifyEmailRouteParams;
  AccountCreated: Pick<SignUpRouteParams, 'username'>;
};

/** `initial` is the first screen in place of the log-in form. */
export type ImportAccountRouteParams = {
  initial?: 'SelectAccount';
  /** The public keys or addresses whose accounts are listed. */
  availableKeys?: string[];
  // These two open one of the flow's screens while the flow is open already.
  screen?: keyof ImportAccountRoutes;
  params?: SelectAccountRouteParams;
};

export type SelectAccountRouteParams = {
  /** The accounts of a key that was just typed. */
  keyAccounts?: AuthRecord[];
};

export type ImportAccountRoutes = {
  WelcomeBack: undefined;
  SelectAccount: SelectAccountRouteParams | undefined;
};

export type MainRoutes = {
  PinCode: PinCodeRouteParams | undefined;
  MainTab: NavigatorScreenParams<TabRoutes> | undefined;
  AuthTransaction: undefined;
};

/**
 * The tab `Main` is never opened. It only reserves the place of the account button, and `navigate('Main')`
 * opens the root navigator's route of the same name.
 */
export type TabRoutes = {
  Wallet: NavigatorScreenParams<WalletRoutes> | undefined;
  Markets: NavigatorScreenParams<MarketsRoutes> | undefined;
  Main: undefined;
  Scanner: undefined;
  Devices: undefined;
  Settings: NavigatorScreenParams<SettingsRoutes> | undefined;
};

/** The purposes for which a token is chosen. */
export const ETokenActionTypes = {
  send: 'Send',
  receive: 'Receive',
  crossChainSwapSource: 'CrossChainSwapSource',
  crossChainSwapDestination: 'CrossChainSwapDestination',
} as const;
export type ETokenActionTypes = (typeof ETokenActionTypes)[keyof typeof ETokenActionTypes];

export type TokensRouteParams = {
  /** The translated title. */
  title: string;
  actionType: ETokenActionTypes;
};

export type ReceiveRouteParams = {
  symbol: string;
};

/** These parameters open the send flow at the amount, for a known recipient. */
export type SendAssetRouteParams = {
  initialRoute: 'SelectAmount';
  chain?: string;
  recipient: { acc: string };
};

export const EAssetDetailTabs = { transactions: 'transactions', priceChart: 'priceChart' } as const;
export type EAssetDetailTabs = (typeof EAssetDetailTabs)[keyof typeof EAssetDetailTabs];

export type TransfersRouteParams = { initialTabName?: EAssetDetailTabs };

export type WalletRoutes = {
  WalletMain: undefined;
  Transfers: TransfersRouteParams | undefined;
  Tokens: TokensRouteParams;
  Receive: ReceiveRouteParams;
  TavroStaking: undefined;
  Staking: undefined;
  SendAsset: SendAssetRouteParams | undefined;
  NFTCollectionDetails: undefined;
  ReceiveNFT: undefined;
  SendNFT: SendNFTRouteParams | undefined;
  NFTTemplate: undefined;
  StakingRewards: undefined;
  PortfolioWebView: undefined;
};

export type SelectValidatorsRouteParams = {
  type: EStakingTypes;
  /** The amount as a decimal string in NVX. A vote alone has none. */
  quantity?: string;
};

export type StakingRoutes = {
  SelectStakingAmount: undefined;
  SelectValidators: SelectValidatorsRouteParams;
  StakingComplete: { type: EStakingTypes };
};

export type TavroStakingRoutes = {
  TavroDelegateStaking: undefined;
};

/** These steps share their choices through `DelegateContext` instead of parameters. */
export type DelegateRoutes = {
  SelectTavroValidator: undefined;
  SelectTavroStakingAmount: undefined;
  ChooseTavroStakingEndDate: undefined;
  AddTavroRewardRecipient: undefined;
  TavroStakingConfirm: undefined;
  TavroStakingResult: undefined;
};

export type MarketsRoutes = {
  MarketsList: undefined;
};

export type SettingsRoutes = {
  SettingsMain: undefined;
  ProfileSettings: undefined;
  Currency: undefined;
  Language: undefined;
  Network: undefined;
  DerivationPath: undefined;
  AccountVerification: undefined;
  BackupWallet: undefined;
  Authorization: undefined;
  Connections: undefined;
  ContactUs: undefined;
};

export type BackupRoutes = {
  EnterBackupPhrase: undefined;
  BackupScreen: undefined;
};

// The props of screens. `navigation` can open the routes of a screen's own stack and of all around it.

export type RootScreenProps<Name extends keyof RootRoutes> = NativeStackScreenProps<
  RootRoutes,
  Name
>;

export type NewAccountScreenProps<Name extends keyof NewAccountRoutes> = CompositeScreenProps<
  NativeStackScreenProps<NewAccountRoutes, Name>,
  RootScreenProps<'NewAccount'>
>;

export type ImportAccountScreenProps<Name extends keyof ImportAccountRoutes> = CompositeScreenProps<
  NativeStackScreenProps<ImportAccountRoutes, Name>,
  RootScreenProps<'ImportAccount'>
>;

export type MainScreenProps<Name extends keyof MainRoutes> = CompositeScreenProps<
  NativeStackScreenProps<MainRoutes, Name>,
  RootScreenProps<'Main'>
>;

export type TabScreenProps<Name extends keyof TabRoutes> = BottomTabScreenProps<TabRoutes, Name>;

export type WalletScreenProps<Name extends keyof WalletRoutes> = CompositeScreenProps<
  NativeStackScreenProps<WalletRoutes, Name>,
  MainScreenProps<'MainTab'>
>;

export type SendScreenProps<Name extends keyof SendRoutes> = CompositeScreenProps<
  NativeStackScreenProps<SendRoutes, Name>,
  WalletScreenProps<'SendAsset'>
>;

export type StakingScreenProps<Name extends keyof StakingRoutes> = CompositeScreenProps<
  NativeStackScreenProps<StakingRoutes, Name>,
  WalletScreenProps<'Staking'>
>;

export type SendNFTScreenProps<Name extends keyof SendNFTRoutes> = CompositeScreenProps<
  NativeStackScreenProps<SendNFTRoutes, Name>,
  WalletScreenProps<'SendNFT'>
>;

export type NFTTemplateScreenProps<Name extends keyof NFTTemplateRoutes> = CompositeScreenProps<
  NativeStackScreenProps<NFTTemplateRoutes, Name>,
  WalletScreenProps<'NFTTemplate'>
>;

export type DelegateScreenProps = CompositeScreenProps<
  NativeStackScreenProps<DelegateRoutes>,
  WalletScreenProps<'TavroStaking'>
>;

export type MarketsScreenProps = CompositeScreenProps<
  NativeStackScreenProps<MarketsRoutes, 'MarketsList'>,
  BottomTabScreenProps<TabRoutes, 'Markets'>
>;

export type SettingsScreenProps<Name extends keyof SettingsRoutes> = CompositeScreenProps<
  NativeStackScreenProps<SettingsRoutes, Name>,
  MainScreenProps<'MainTab'>
>;

export type BackupScreenProps<Name extends keyof BackupRoutes> = CompositeScreenProps<
  NativeStackScreenProps<BackupRoutes, Name>,
  SettingsScreenProps<'BackupWallet'>
>;

/** The navigation of components that several screens of the signed-in part share. */
export type MainNavigation = CompositeNavigationProp<
  NavigationProp<MainRoutes>,
  NavigationProp<RootRoutes>
>;
