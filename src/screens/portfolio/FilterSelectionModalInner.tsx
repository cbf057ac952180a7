import type { ComponentProps } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Button } from '@/components/UI/Button';
import { Checkbox } from '@/components/UI/Checkbox';
import { ItemRow } from '@/components/UI/ItemRow';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useSelector } from '@/store/hooks';
import { selectUnifiedAccounts } from '@/store/selectors/portfolio';
import { Colors, FontFamily, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { FilterSelectionControls } from './useFilters';

export interface FilterModalProps {
  visible: boolean;
  onClose: () => void;
}

interface FilterOption {
  id: string;
  title: string;
  icon: ComponentProps<typeof ItemRow>['iconSource'];
}

interface Props extends FilterModalProps {
  title: string;
  data: FilterOption[];
  controls: FilterSelectionControls;
}

/** With more rows the sheet has its full height and scrolls. */
const MAX_UNSCROLLED_ROWS = 6;
const FULL_HEIGHT = W_HEIGHT * 0.75;

/**
 * A sheet with a checkbox for each row. The selection is applied after the sheet has closed,
 * however the user has closed it.
 */
export function FilterSelectionModalInner({ visible, onClose, title, data, controls }: Props) {
  const translate = useTranslation();
  // The portfolio page sends the accounts once it has loaded.
  const isLoading = useSelector(selectUnifiedAccounts).length === 0;
  const disabled = new Set(controls.disabledIds);
  const isAllDisabled = data.every(({ id }) => disabled.has(id));
  const hasFullHeight = isLoading || data.length > MAX_UNSCROLLED_ROWS;

  const renderRow = (option: FilterOption) => (
    <FilterRow
      key={option.id}
      {...option}
      isTicked={!disabled.has(option.id)}
      toggle={() => controls.toggle(option.id)}
    />
  );

  function renderRows() {
    if (isLoading) {
      return <ActivityIndicator size="large" color={Colors.gray} style={styles.spinner} />;
    }
    if (!hasFullHeight) return data.map(renderRow);
    return (
      <SheetList
        data={data}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => renderRow(item)}
      />
    );
  }

  return (
    <Sheet
      isOpen={visible}
      onClose={onClose}
      onClosed={controls.apply}
      label={title}
      height={hasFullHeight ? FULL_HEIGHT : undefined}
      withoutScrollView={hasFullHeight}
      header={<SheetHeader title={title} onClose={onClose} closeTestID="close-button" />}
      footer={
        !isLoading && (
          <View style={[styles.footer, { marginBottom: layoutHelper.getSafeAreaBottomMargin() }]}>
            <Button
              title={translate(isAllDisabled ? 'buttons.selectAll' : 'buttons.deselectAll')}
              onPress={isAllDisabled ? controls.enableAll : controls.disableAll}
            />
          </View>
        )
      }
    >
      {renderRows()}
    </Sheet>
  );
}

function FilterRow({
  title,
  icon,
  isTicked,
  toggle,
}: FilterOption & { isTicked: boolean; toggle: () => void }) {
  return (
    <ItemRow
      title={title}
      iconSource={icon}
      onPressHandler={toggle}
      isChecked={isTicked}
      right={
        <Checkbox
          theme="dark"
          isChecked={isTicked}
          onPress={toggle}
          isDecorative
          style={isTicked ? styles.tickedBox : styles.box}
        />
      }
      containerStyle={styles.row}
      wrapperStyles={[styles.card, isTicked && styles.tickedCard]}
      innerStyles={styles.content}
      titleStyle={styles.title}
    />
  );
}

const styles = StyleSheet.create({
  spinner: { flex: 1 },
  footer: { paddingTop: MetricsSizes.small, paddingHorizontal: MetricsSizes.medium },
  row: { marginHorizontal: MetricsSizes.medium, marginBottom: 8, borderRadius: 16 },
  card: { marginHorizontal: 0, borderWidth: 1, borderRadius: 16, borderColor: Colors.transparent },
  tickedCard: { borderColor: Colors.whisper, backgroundColor: Colors.grayLightest },
  content: { paddingVertical: 6, paddingHorizontal: MetricsSizes.regular, borderBottomWidth: 0 },
  title: { marginRight: MetricsSizes.small, fontFamily: FontFamily.inter.bold },
  box: { borderColor: Colors.philippineSilver },
  tickedBox: { borderColor: Colors.black },
});
