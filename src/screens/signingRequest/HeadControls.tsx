import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

export function HeadControls({ closeModal }: { closeModal(): void }) {
  const translate = useTranslation();
  return (
    <View style={styles.row} testID="HeadControls_wrapper">
      <ButtonIcon
        icon={<CrossIcon color={Colors.black} />}
        onPress={closeModal}
        accessibilityLabel={translate('buttons.close')}
        testID="HeadControls_closeButton"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', padding: MetricsSizes.medium, paddingBottom: MetricsSizes.tiny },
});
