import { type Ref, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { Button } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Card } from '@/components/UI/overlay/Card';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

export interface DerivationPathModalHandle {
  open(): void;
  close(): void;
}

/** Explains the choice of a derivation path. */
export function DerivationPathModal({ ref }: { ref: Ref<DerivationPathModalHandle> }) {
  const translate = useTranslation();
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  useImperativeHandle(ref, () => ({ open: () => setOpen(true), close }));

  const title = translate('titles.choosingDerivationPath');
  return (
    <Card isOpen={isOpen} onClose={close} label={title}>
      <View style={styles.header}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <ButtonIcon
          icon={<CrossIcon size={20} color={Colors.eerieBlack} />}
          onPress={close}
          accessibilityLabel={translate('buttons.close')}
        />
      </View>
      <Text style={styles.description}>{translate('descriptions.choosingDerivationPath')}</Text>
      <Button title={translate('buttons.continue')} onPress={close} />
    </Card>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.small },
  title: {
    flex: 1,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
  },
  description: {
    marginTop: MetricsSizes.regular,
    marginBottom: MetricsSizes.medium,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.gray52,
  },
});
