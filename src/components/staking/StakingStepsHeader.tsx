import { useRoute } from '@react-navigation/native';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/UI/Text';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { appService } from '@/services/appService';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { translate, useTranslation } from '@/translations/translate';
import { NVX_SYMBOL, TAVRO_SYMBOL } from '@/types/chains';
import { EScreens } from '@/types/screens';

interface StakingStep {
  route: EScreens;
  title: string;
  description: string;
}

const amountStep = (route: EScreens, symbol: string): StakingStep => ({
  route,
  title: translate('titles.staking.selectAmount'),
  description: translate('descriptions.staking.selectAmount', { symbol }),
});

const norvixSteps = (): StakingStep[] => [
  amountStep(EScreens.SelectStakingAmount, NVX_SYMBOL),
  {
    route: EScreens.SelectValidators,
    title: translate('titles.staking.voteBlockProducers'),
    description: translate('descriptions.staking.voteProducers'),
  },
];

const tavroSteps = (): StakingStep[] => [
  {
    route: EScreens.SelectTavroValidator,
    title: translate('titles.staking.selectNode'),
    description: translate('descriptions.staking.selectNode'),
  },
  amountStep(EScreens.SelectTavroStakingAmount, TAVRO_SYMBOL),
  {
    route: EScreens.SelectTavroStakingEndDate,
    title: translate('titles.staking.stakingEndDate'),
    description: translate('descriptions.staking.stakingEndDate'),
  },
  {
    route: EScreens.AddTavroRewardRecipient,
    title: translate('titles.staking.rewardAddress'),
    description: translate('descriptions.staking.rewardRecipient'),
  },
];

interface Props {
  testID?: string;
  wrapperStyle?: StyleProp<ViewStyle>;
  /** Hides the description, so that the page has room for other texts. */
  isShort?: boolean;
}

/** The number, title and description of the current step of staking. */
export function StakingStepsHeader({ testID = '', wrapperStyle, isShort }: Props) {
  const translate = useTranslation();
  const { name } = useRoute();
  const steps = appService.wallet.isTavroWallet ? tavroSteps() : norvixSteps();
  const index = steps.findIndex(({ route }) => route === name);
  const step = steps[index];
  if (!step) return null;

  const id = `${testID}-StakingStepsHeader`;
  return (
    <View style={wrapperStyle}>
      <Text style={styles.number} testID={`${id}-Step-number`}>
        {`${translate('step')} ${index + 1} ${translate('of')} ${steps.length}`.toUpperCase()}
      </Text>
      <Text role="heading" style={styles.title} testID={`${id}-title`}>
        {step.title}
      </Text>
      {!isShort && (
        <Text style={styles.description} testID={`${id}-description`}>
          {step.description}
        </Text>
      )}
    </View>
  );
}

const bold = { fontFamily: FontFamily.inter.bold, color: Colors.white };

const styles = StyleSheet.create({
  number: { ...bold, fontSize: FontSize.tiny, letterSpacing: 1 },
  title: {
    ...bold,
    marginVertical: MetricsSizes.tiny,
    fontSize: layoutHelper.selectBasedOnScreenAndFont(FontSize.medium, FontSize.subHuge),
  },
  description: {
    maxWidth: '90%',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.nickel,
  },
});
