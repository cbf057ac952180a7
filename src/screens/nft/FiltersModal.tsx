import { type Ref, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { PressArea } from '@/components/UI/PressArea';
import { RadioButton } from '@/components/UI/RadioButton';
import { Text } from '@/components/UI/Text';
import { arrowKeys } from '@/platform/input/arrowKeys';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NftSortOption } from './useSortOptions';

export interface SheetHandle {
  open(): void;
}

interface Props {
  config: readonly NftSortOption[];
  defaultSelectedKey: string;
  /** The height that stays free above the sheet. */
  topOffset?: number;
  ref: Ref<SheetHandle>;
}

/**
 * The height of the header, six rows and the button. On a small phone `topOffset` is ignored to
 * make room for them.
 */
const FULL_HEIGHT = 520 + layoutHelper.getSafeAreaBottomMargin();

/** Lets the user choose how a list is sorted. The list changes when Apply is pressed. */
export function FiltersModal({ config, defaultSelectedKey, topOffset, ref }: Props) {
  const translate = useTranslation();
  const [isOpen, setOpen] = useState(false);
  const [selectedKey, setSelectedKey] = useState(defaultSelectedKey);
  useImperativeHandle(ref, () => ({ open: () => setOpen(true) }));

  const close = () => setOpen(false);
  function apply() {
    config.find(({ key }) => key === selectedKey)?.applySort();
    close();
  }

  const title = translate('titles.sortBy');
  const maxHeight = W_HEIGHT - STATUSBAR_HEIGHT;
  return (
    <Sheet
      isOpen={isOpen}
      onClose={close}
      label={title}
      isDark
      height={Math.min(Math.max(W_HEIGHT - (topOffset ?? 0), FULL_HEIGHT), maxHeight)}
      header={<SheetHeader isDark title={title} onClose={close} />}
      footer={
        <Button
          title={translate('buttons.apply')}
          theme={EButtonTheme.light}
          onPress={apply}
          withEnterSubmit
          style={styles.apply}
        />
      }
    >
      <View role="radiogroup" aria-label={title} style={styles.rows} {...arrowKeys('radio')}>
        {config.map((option) => {
          const isSelected = option.key === selectedKey;
          return (
            <PressArea
              key={option.key}
              role="radio"
              aria-checked={isSelected}
              onPress={() => setSelectedKey(option.key)}
              style={[styles.row, isSelected && styles.selected]}
            >
              <Text style={styles.title}>{option.title}</Text>
              <RadioButton light selected={isSelected} />
            </PressArea>
          );
        })}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  rows: { gap: 8, paddingVertical: MetricsSizes.tiny, paddingHorizontal: MetricsSizes.large },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 56,
    paddingHorizontal: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.darkCharcoalGray,
  },
  selected: { borderColor: Colors.white },
  title: { flex: 1, fontSize: FontSize.regular, color: Colors.white },
  apply: {
    marginTop: MetricsSizes.small,
    marginHorizontal: MetricsSizes.large,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
});
