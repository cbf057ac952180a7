import { StyleSheet, View } from 'react-native';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { Button } from './Button';
import { Text } from './Text';

interface Props {
  reload: () => void;
  testID?: string;
}

/** Replaces content that could not be loaded, and lets the user try again. */
export function LoadFailure({ reload, testID }: Props) {
  const translate = useTranslation();
  return (
    <View style={styles.message} testID={testID}>
      <Text role="alert" style={styles.title}>
        {translate('errors.something_went_wrong')}
      </Text>
      <Text style={styles.text}>{translate('errors.rpcError')}</Text>
      <Button title={translate('buttons.refresh')} onPress={reload} />
    </View>
  );
}

const styles = StyleSheet.create({
  message: {
    alignItems: 'center',
    paddingTop: MetricsSizes.extraHuge,
    paddingHorizontal: MetricsSizes.extraHuge,
  },
  title: {
    textAlign: 'center',
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
  text: {
    marginTop: MetricsSizes.tiny,
    marginBottom: MetricsSizes.large,
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
});
