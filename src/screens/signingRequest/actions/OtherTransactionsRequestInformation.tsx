import type { PlainAction } from '@libs/chain-api/transactions';
import { StyleSheet, View } from 'react-native';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { FoldedText } from '../FoldedText';
import { BaseAction } from './BaseAction';
import { dumpFields, isSimple } from './dumpFields';

interface Props {
  action: PlainAction;
  avatar?: string;
}

/**
 * Shows the fields of any action. Each field folds by itself, so that a long one hides no other.
 */
export function OtherTransactionsRequestInformation({ action, avatar }: Props) {
  const { account, name, data } = action;
  const isBeside = isSimple(data);
  const fields = (
    <View style={isBeside ? styles.beside : styles.below} testID="ActionFields">
      {dumpFields(data).map((field) => (
        <FoldedText key={field} text={field} style={[styles.field, isBeside && styles.right]} />
      ))}
    </View>
  );
  return (
    <>
      <BaseAction
        avatar={avatar}
        title={name}
        subtitle={account}
        leftSubtitleMultiline
        mainInfoWrapper={styles.top}
        right={isBeside && fields}
      />
      {!isBeside && fields}
    </>
  );
}

const styles = StyleSheet.create({
  top: { alignItems: 'flex-start' },
  beside: { maxWidth: '45%', marginLeft: MetricsSizes.small },
  below: { paddingLeft: 55 },
  field: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.trolleyGrey },
  right: { textAlign: 'right' },
});
