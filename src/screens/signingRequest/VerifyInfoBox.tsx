import { StyleSheet, View } from 'react-native';
import { WarningIcon } from '@/components/Icons/WarningIcon';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { type Warning, warningLooks } from './requestKind';

/** The phone's largest texts would leave no room for the request above this box. */
const MAX_TEXT_SCALE = 1.3;

export function VerifyInfoBox({ look, title, description }: Warning) {
  const { textColor: color, bgColor: backgroundColor } = warningLooks[look];
  return (
    <View role="alert" style={[styles.box, { backgroundColor }]} testID="VerifyInfoBox">
      <WarningIcon size={30} color={color} />
      <View style={styles.texts}>
        {title ? (
          <Text style={[styles.title, { color }]} maxFontSizeMultiplier={MAX_TEXT_SCALE}>
            {title}
          </Text>
        ) : null}
        <Text style={styles.description} maxFontSizeMultiplier={MAX_TEXT_SCALE}>
          {description}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    padding: MetricsSizes.regular,
    borderRadius: 10,
  },
  texts: { flex: 1, gap: MetricsSizes.extraTiny },
  title: { fontFamily: FontFamily.inter.bold, fontSize: FontSize.regular },
  description: {
    fontSize: FontSize.small,
    lineHeight: LineHeight.normal,
    color: Colors.trolleyGrey,
  },
});
