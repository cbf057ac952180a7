/*
 * Draws a small badge with an icon and a name, both chosen by the name that the caller passes.
 */
import { StyleSheet, View } from 'react-native';
import { ChartIcon } from '@/components/Icons/ChartIcon';
import { ExchangeIcon } from '@/components/Icons/ExchangeIcon';
import { NorvixLogoIcon } from '@/components/Icons/NorvixLogoIcon';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize } from '@/theme/theme';

const { white } = Colors;

/**
 * The keys are also the visible labels. Each width is fixed to suit its label, which is why the
 * text stays on one line and does not grow with the system's font size.
 */
const logos = {
  'NVX Network': { width: 85, icon: <NorvixLogoIcon size={14} /> },
  Swap: { width: 71, icon: <ExchangeIcon size={14} color={white} /> },
  Market: { width: 71, icon: <ChartIcon size={14} color={white} /> },
};
/**
 * Derived from the table, so a slide can name only a partner that has an entry here.
 */
export type PartnerName = keyof typeof logos;

/** The logo of a network or service that a slide of the introduction is about. */
export const PartnerLogo = ({ name }: { name: PartnerName }) => (
  <View style={[styles.logo, { width: logos[name].width }]}>
    {logos[name].icon}
    <Text style={styles.name} numberOfLines={1} maxFontSizeMultiplier={1}>
      {name}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  logo: { flexDirection: 'row', alignItems: 'center', gap: 3, height: 24 },
  name: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.extraTiny, color: white },
});
