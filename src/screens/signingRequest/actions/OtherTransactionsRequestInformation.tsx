/*
 * Renders an action as a `BaseAction` row with its name and contract, plus one `FoldedText` for
 * each string from `dumpFields`. The result of `fitBesideName` picks both the place and the style
 * of that block: the `right` slot of the row, or a separate block under it.
 */
import type { PlainAction } from '@libs/chain-api/transactions';
import { StyleSheet, View } from 'react-native';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { FoldedText } from '../FoldedText';
import { BaseAction } from './BaseAction';
import { dumpFields, fitBesideName } from './dumpFields';

interface Props {
  action: PlainAction;
  avatar?: string;
}

/** Shows the fields of any action. A long field is cut, so that it does not hide the others. */
export function OtherTransactionsRequestInformation({ action, avatar }: Props) {
  const { account, name, data } = action;
  const areBesideName = fitBesideName(data);
  // The text can serve as the key because it begins with the property's name, which occurs once in
  // `data`. Null fields yield no text, so they get no row.
  const fields = (
    <View style={areBesideName ? styles.besideName : styles.belowName} testID="ActionFields">
      {dumpFields(data).map((field) => (
        <FoldedText
          key={field}
          text={field}
          style={[styles.field, areBesideName && styles.alignedRight]}
        />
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
        right={areBesideName && fields}
      />
      {!areBesideName && fields}
    </>
  );
}

const styles = StyleSheet.create({
  top: { alignItems: 'flex-start' },
  besideName: { maxWidth: '45%', marginLeft: MetricsSizes.small },
  belowName: { paddingLeft: 55 },
  field: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.trolleyGrey },
  alignedRight: { textAlign: 'right' },
});
