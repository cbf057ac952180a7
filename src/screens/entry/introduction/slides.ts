import type { ComponentType } from 'react';
import type { TranslationKey } from '@/translations/table';
import type { PartnerName } from './PartnerLogo';
import { ExchangePage, Governance, Staking, Tokens, WaysToSignIn } from './pictures';

export interface Slide {
  title: TranslationKey;
  Picture: ComponentType<{ width: number }>;
  features: TranslationKey[];
  partners: PartnerName[];
}

/** What the wallet can do, in five cards. */
export const slides: readonly Slide[] = [
  {
    title: 'titles.secureCryptoStorage',
    Picture: WaysToSignIn,
    features: [
      'appFeatures.selfCustodyWebWallet',
      'appFeatures.yourOwnPrivateKey',
      'appFeatures.secureWithBiometrics',
      'appFeatures.addMultipleDevices',
    ],
    partners: [],
  },
  {
    title: 'titles.sendReceiveInstantly',
    Picture: Tokens,
    features: [
      'appFeatures.noGasFees',
      'appFeatures.usernames',
      'appFeatures.bridgeMajorAssets',
      'appFeatures.multipleNetworkBridges',
    ],
    partners: ['NVX Network'],
  },
  {
    title: 'titles.connectToExchanges',
    Picture: ExchangePage,
    features: [
      'appFeatures.decentralizedTrading',
      'appFeatures.allTradesOnChain',
      'appFeatures.competitiveTradingFees',
      'appFeatures.advancedDeFiFeatures',
    ],
    partners: ['Swap', 'Market'],
  },
  {
    title: 'titles.stakeEarnRewards',
    Picture: Staking,
    features: [
      'appFeatures.voteForNetworkValidators',
      'appFeatures.earnVariableRewards',
      'appFeatures.addToLiquidityPools',
      'appFeatures.yieldFarmingRewards',
    ],
    partners: [],
  },
  {
    title: 'titles.governanceDashboard',
    Picture: Governance,
    features: [
      'appFeatures.joinDAOs',
      'appFeatures.voteOnProposals',
      'appFeatures.developmentGrants',
      'appFeatures.earnRewards',
    ],
    partners: [],
  },
];
