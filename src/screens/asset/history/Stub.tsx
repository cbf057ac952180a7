import { StyleSheet, View } from 'react-native';
import { DocumentIcon } from '@/components/Icons/DocumentIcon';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** Tells the user that the history is empty. */
export function Stub({ tokenName }: { tokenName: string }) {
  const translate = useTranslation();
  return (
    <View style={styles.stub}>
      <DocumentIcon />
      <Text style={styles.title}>{translate('titles.stubTransactions')}</Text>
      <Text
        style={styles.text}
      >{`${translate('descriptions.stubTransactions')} ${tokenName}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  stub: { alignItems: 'center', paddingTop: MetricsSizes.extraLarge },
  title: {
    marginTop: MetricsSizes.medium,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.regular,
    color: Colors.eerieBlack,
  },
  text: {
    maxWidth: '85%',
    marginTop: MetricsSizes.tiny,
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
});
