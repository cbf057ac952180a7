/*
 * Holds the content of the introduction cards as plain data, in the order in which the gallery
 * shows them. Texts are translation keys, which the card translates when it renders.
 */
import type { ComponentType } from 'react';
import type { TranslationKey } from '@/translations/table';
import { ExchangePage, Governance, Staking, Tokens, WaysToSignIn } from './illustrations';
import type { PartnerName } from './PartnerLogo';

export interface Slide {
  /**
   * The gallery builds the React key of the card from it, so two slides must not share a title.
   */
  title: TranslationKey;
  /**
   * It receives a width alone and has to work out its own height.
   */
  Illustration: ComponentType<{ width: number }>;
  /**
   * Each one is a line with a tick, and must be unique within its slide. The card's height is
   * fixed, so additional lines use up its free space.
   */
  features: TranslationKey[];
  /**
   * May be empty, which leaves the row of logos blank.
   */
  partners: PartnerName[];
}

/** The five cards that show what the wallet can do. */
export const slides: readonly Slide[] = [
  {
    title: 'titles.secureCryptoStorage',
    Illustration: WaysToSignIn,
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
    Illustration: Tokens,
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
    Illustration: ExchangePage,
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
    Illustration: Staking,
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
    Illustration: Governance,
    features: [
      'appFeatures.joinDAOs',
      'appFeatures.voteOnProposals',
      'appFeatures.developmentGrants',
      'appFeatures.earnRewards',
    ],
    partners: [],
  },
];
