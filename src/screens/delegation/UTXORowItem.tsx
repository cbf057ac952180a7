/*
 * Shows one unspent output as a selectable row with its amount, its unlock date and, if it is
 * locked, a lock icon. The row keeps no selection of its own: `isSelected` comes from the parent,
 * and a press on the row or on its checkbox hands the whole output back through `onPress`.
 */
import { bnToLocaleString } from '@libs/tavro-client/kit/amounts';
import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import { StyleSheet, View } from 'react-native';
import { LockIcon } from '@/components/Icons/LockIcon';
import { Checkbox } from '@/components/UI/Checkbox';
import { ItemRow } from '@/components/UI/ItemRow';
import { DATE_AND_TIME, unixTime } from '@/lib/time';
import { isLocked, lockTimeOf } from '@/store/transactions/tavroDelegation';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  utxo: PChainUTXO;
  isSelected: boolean;
  /**
   * Receives the output but not the new state, so the parent must tell from its own selection
   * whether the press adds or removes it.
   */
  onPress: (utxo: PChainUTXO) => void;
}

export function UTXORowItem({ utxo, isSelected, onPress }: Props) {
  const translate = useTranslation();
  const title = `${translate('amount')}: ${bnToLocaleString(utxo.output.amount)}`;
  // The time is in seconds since the epoch. A value of 0 means that there is no lock time, and the
  // subtitle then shows a dash, because formatting 0 would give a date in 1970.
  const lockTime = lockTimeOf(utxo);
  const unlockDate = unixTime(lockTime);
  return (
    <View testID="UTXORowItem-Wrapper">
      <ItemRow
        title={title}
        subtitle={`${translate('unlockDate')}: ${lockTime ? unlockDate.format(DATE_AND_TIME) : '-'}`}
        subtitleIcon={
          isLocked(utxo) && <LockIcon size={20} color={Colors.white} style={styles.lock} />
        }
        leftSubtitleMultiline
        right={
          <Checkbox
            theme="dark"
            isChecked={isSelected}
            onPress={() => onPress(utxo)}
            isDecorative
          />
        }
        onPressHandler={() => onPress(utxo)}
        isChecked={isSelected}
        wrapperStyles={styles.row}
        innerStyles={styles.rule}
        titleStyle={styles.title}
        leftSubtitleStyles={styles.subtitle}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { backgroundColor: Colors.transparent },
  rule: { borderBottomColor: Colors.darkCharcoalGray },
  title: { color: Colors.white },
  subtitle: { color: Colors.nickel },
  lock: { marginRight: MetricsSizes.tiny },
});
