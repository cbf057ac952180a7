/*
 * Shows the wallet's outputs in a sheet and returns the ticked ones with their sum. The parent
 * opens it through the ref, which loads the list anew and sets the initial ticks. State holds just
 * the list and the ticked ids, and the selection, its sum and the state of the select-all box are
 * derived from them in each render. Select hands the result to the parent and closes the sheet.
 */
import type { BN } from '@libs/tavro-client/bn';
import { bnToLocaleString } from '@libs/tavro-client/kit/amounts';
import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import { type Ref, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FittedText } from '@/components/amount/FittedText';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Checkbox } from '@/components/UI/Checkbox';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { Text } from '@/components/UI/Text';
import { ZERO_BN } from '@/lib/numbers/values';
import { W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useDispatch } from '@/store/hooks';
import { getSortedUTXOs, isLocked } from '@/store/transactions/tavroDelegation';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { TAVRO_SYMBOL } from '@/types/chains';
import { UTXORowItem } from './UTXORowItem';

interface Props {
  ref: Ref<{ open(): void }>;
  /**
   * The last selection. Before the first one, the sheet opens with the unlocked outputs ticked. Strangers can send locked
   * ones, and a node could report an unlocked output as locked.
   */
  chosen?: PChainUTXO[];
  /**
   * Receives the sum in the smallest unit and the outputs in the order of the list. Both can be
   * empty, that is 0 and [], because Select also works with nothing ticked.
   */
  onSelect: (sum: BN, utxos: PChainUTXO[]) => void;
}

/** The height of the header and footer together, in points. */
const FRAME_HEIGHT = 250;
/**
 * The height of one row in points. Three rows ask for 250 + 3 * 74 = 472 points plus the bottom
 * margin. Longer lists stop at 85% of the window height and scroll.
 */
const ROW_HEIGHT = 74;

/**
 * Ticks are kept as ids because each opening loads the outputs again, and an earlier selection may
 * then consist of different objects for the same outputs.
 */
const idsOf = (utxos: readonly PChainUTXO[]) => new Set(utxos.map(({ id }) => id));

/**
 * Lets the user select which outputs the delegation may stake. Closing the sheet without Select
 * discards the changes.
 */
export function SelectTavroStakingBalanceSourceModal({ ref, chosen, onSelect }: Props) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const [isOpen, setOpen] = useState(false);
  const [listed, setListed] = useState<PChainUTXO[]>([]);
  const [ticked, setTicked] = useState(() => idsOf([]));
  // There is no dependency list, so the handle is renewed with each render and open sees the
  // current value of chosen.
  useImperativeHandle(ref, () => ({
    open() {
      const utxos = dispatch(getSortedUTXOs());
      setListed(utxos);
      // An earlier selection wins even if it is empty, as ?? replaces only a missing one. This
      // also drops ticks that were changed before the sheet was closed without Select.
      setTicked(idsOf(chosen ?? utxos.filter((utxo) => !isLocked(utxo))));
      setOpen(true);
    },
  }));

  // Filtering the list, instead of reading the ticks, leaves out ids from an earlier selection
  // that are no longer listed, such as outputs spent since then.
  const selection = listed.filter(({ id }) => ticked.has(id));
  // Also true for an empty list, since 0 equals 0.
  const isAll = selection.length === listed.length;
  // BN's add returns a new number, so the shared ZERO_BN keeps its value.
  const sum = selection.reduce((total, { output }) => total.add(output.amount), ZERO_BN);

  const toggle = ({ id }: PChainUTXO) =>
    setTicked((before) => {
      // React compares state by identity, so the change has to be made to a copy. Changing the old
      // set in place would not render the rows again.
      const after = new Set(before);
      // delete returns false if the id was not in the set, and just then it is added. One call
      // thus covers both directions.
      if (!after.delete(id)) after.add(id);
      return after;
    });
  function select() {
    onSelect(sum, selection);
    setOpen(false);
  }

  const available = `${translate('buttons.availableBalance')} - ${bnToLocaleString(sum)} ${TAVRO_SYMBOL}`;
  const title = translate('titles.staking.balanceSource');
  return (
    <Sheet
      isOpen={isOpen}
      onClose={() => setOpen(false)}
      label={title}
      height={Math.min(W_HEIGHT * 0.85, FRAME_HEIGHT + listed.length * ROW_HEIGHT + BOTTOM_MARGIN)}
      hasHandle={false}
      withoutScrollView
      isDark
      header={
        <View style={styles.header}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={styles.description}>
            {translate('descriptions.staking.whichTokensToSpend')}
          </Text>
          <Checkbox
            theme="dark"
            title={translate('titles.selectAll')}
            isChecked={isAll}
            onPress={() => setTicked(idsOf(isAll ? [] : listed))}
          />
        </View>
      }
      footer={
        <View style={styles.footer}>
          <FittedText fontSize={FontSize.regular} style={styles.sum} testID="BalanceSource-Sum">
            {available}
          </FittedText>
          <Button
            title={translate('buttons.select')}
            theme={EButtonTheme.light}
            onPress={select}
            testID="BalanceSource-Button"
          />
        </View>
      }
    >
      <SheetList
        data={listed}
        extraData={ticked}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <UTXORowItem utxo={item} isSelected={ticked.has(item.id)} onPress={toggle} />
        )}
      />
    </Sheet>
  );
}

/**
 * This has to stand before the styles, which read it while the module loads. The component above
 * may use it because it runs later.
 */
const BOTTOM_MARGIN = layoutHelper.getSafeAreaBottomMargin();

const styles = StyleSheet.create({
  header: {
    gap: MetricsSizes.tiny,
    padding: MetricsSizes.large,
    paddingBottom: MetricsSizes.small,
  },
  title: { fontFamily: FontFamily.inter.bold, fontSize: FontSize.large, color: Colors.white },
  description: {
    marginBottom: MetricsSizes.regular,
    fontSize: FontSize.small,
    color: Colors.nickel,
  },
  footer: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.large,
    paddingBottom: BOTTOM_MARGIN,
  },
  sum: { color: Colors.white },
});
