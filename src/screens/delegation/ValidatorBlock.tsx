/*
 * Shows a validator as a pressable block of labelled rows, and passes the validator to `onPress`
 * when it is pressed. `ValidatorBlock` turns the numbers into text, and each `DataRow` decides
 * from the length of that text how to fit it beside its label. Both are memoized, so unchanged
 * props do not cause another render.
 */
import { BN } from '@libs/tavro-client/bn';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { MiddleEllipsisText } from '@/components/UI/MiddleEllipsisText';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { toNumbro } from '@/lib/numbers/display';
import { LIST_DATE, time } from '@/lib/time';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { displayTavro } from './useEstimates';

interface Props {
  validator: ComposedValidator;
  /**
   * Receives the validator, so a single function can serve a whole list. `memo` compares it by
   * identity: a new function on each render of the parent would make every block render again.
   */
  onPress: (validator: ComposedValidator) => void;
}

export const ValidatorBlock = memo(function ValidatorBlock({ validator, onPress }: Props) {
  const translate = useTranslation();
  // A validator with a missing or empty name gets no name row, and its node ID takes the title
  // style instead.
  const { name, nodeID, validatorStake, remainingStake, numDelegators, endTime, fee } = validator;
  // The uptime is already a percentage. It keeps at most two decimals, without trailing zeros:
  // 99.5 stays 99.5 rather than 99.50.
  const uptime = toNumbro(validator.uptime).format({ mantissa: 2, trimMantissa: true });
  return (
    <PressArea onPress={() => onPress(validator)} style={styles.block} testID="ValidatorBlock">
      <View style={styles.rows}>
        {name ? <DataRow label={translate('titles.name')} value={name} isTitle /> : null}
        <DataRow label="Node ID" value={nodeID} isTitle={!name} />
        <DataRow
          label={translate('titles.validatorStake')}
          value={displayTavro(new BN(validatorStake))}
        />
        <DataRow
          label={translate('titles.available')}
          value={displayTavro(new BN(remainingStake))}
        />
        <DataRow label={translate('titles.numberDelegators')} value={String(numDelegators)} />
        <DataRow label={translate('titles.endTime')} value={time(endTime).format(LIST_DATE)} />
        <DataRow label={translate('fee')} value={`${fee}%`} />
        <DataRow label={translate('uptime')} value={`${uptime}%`} />
      </View>
    </PressArea>
  );
});

/** Strings up to this length normally fit beside a label, and need no `MiddleEllipsisText`. */
const MAX_UNCUT_LENGTH = 18;

/**
 * The limit is inclusive: a value of 18 characters is plain text, and one of 19 goes to
 * `MiddleEllipsisText` in a box that fills the rest of the row. The props are only strings and a
 * boolean, so `memo` compares them by value, and rows with the same text are skipped when the
 * block renders again.
 */
const DataRow = memo(function DataRow(row: { label: string; value: string; isTitle?: boolean }) {
  const style = row.isTitle ? styles.title : styles.value;
  return (
    <View style={styles.row}>
      <Text numberOfLines={1} style={styles.label}>
        {row.label}
      </Text>
      {row.value.length <= MAX_UNCUT_LENGTH ? (
        <Text numberOfLines={1} ellipsizeMode="middle" style={style}>
          {row.value}
        </Text>
      ) : (
        <View style={styles.long}>
          <MiddleEllipsisText style={style}>{row.value}</MiddleEllipsisText>
        </View>
      )}
    </View>
  );
});

/**
 * Labels and values share these metrics, so both sides of a row have the same height.
 */
const text = { fontSize: FontSize.small, lineHeight: LineHeight.large };

const styles = StyleSheet.create({
  block: { paddingHorizontal: MetricsSizes.large, outlineOffset: -2 },
  rows: {
    paddingVertical: MetricsSizes.regular,
    borderBottomWidth: 1,
    borderColor: Colors.darkCharcoalGray,
  },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: MetricsSizes.regular },
  label: { ...text, flexShrink: 1, color: Colors.nickel },
  long: { flex: 1, alignItems: 'flex-end' },
  value: { ...text, color: Colors.white },
  title: { ...text, fontFamily: FontFamily.inter.semiBold, color: Colors.white },
});
