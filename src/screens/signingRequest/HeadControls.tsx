import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  closeModal(): void;
  /** Removes the site that has sent the request. It is present only if the site is linked. */
  disconnect?(): void;
}

export function HeadControls({ closeModal, disconnect }: Props) {
  const translate = useTranslation();
  return (
    <View style={styles.row} testID="HeadControls_wrapper">
      <ButtonIcon
        icon={<CrossIcon color={Colors.black} />}
        onPress={closeModal}
        accessibilityLabel={translate('buttons.close')}
        testID="HeadControls_closeButton"
      />
      {disconnect && (
        <PressArea
          onPress={disconnect}
          hitSlop={MetricsSizes.regular}
          testID="HeadControls_disconnectButton"
        >
          <Text style={styles.disconnect}>{translate('signingRequest.disconnect')}</Text>
        </PressArea>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: MetricsSizes.medium,
    paddingBottom: MetricsSizes.tiny,
  },
  disconnect: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.small },
});
