import { StyleSheet, View } from 'react-native';
import { SmallArrowBottomIcon } from '@/components/Icons/SmallArrowBottomIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';

interface Props {
  accountsLabel: string;
  networksLabel: string;
  onAccountsPress: () => void;
  onNetworksPress: () => void;
}

export const FilterFooter = (props: Props) => (
  <View style={[styles.footer, { paddingBottom: layoutHelper.getSafeAreaBottomMargin() }]}>
    <FilterButton text={props.accountsLabel} onPress={props.onAccountsPress} />
    <FilterButton text={props.networksLabel} onPress={props.onNetworksPress} />
  </View>
);

const FilterButton = (props: { text: string; onPress: () => void }) => (
  <ButtonIcon
    {...props}
    icon={<SmallArrowBottomIcon size={16} color={Colors.black} />}
    // A larger touch area would take the presses of the neighbouring button and of the page above.
    hitSlop={0}
    style={styles.button}
    textStyle={styles.label}
  />
);

const styles = StyleSheet.create({
  footer: {
    flexDirection: 'row',
    gap: MetricsSizes.small,
    paddingTop: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.medium,
    borderTopWidth: 1,
    borderTopColor: Colors.whisper,
  },
  button: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: MetricsSizes.tiny,
    minHeight: 44,
    paddingHorizontal: MetricsSizes.small,
    borderWidth: 1,
    borderRadius: 22,
    borderColor: Colors.lightGray,
  },
  label: { flexShrink: 1, fontFamily: FontFamily.inter.medium, fontSize: FontSize.small },
});
