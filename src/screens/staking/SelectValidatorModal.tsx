import { View } from 'react-native';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { RadioButton } from '@/components/UI/RadioButton';
import { BOTTOM_INSET, STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { useTranslation } from '@/translations/translate';
import type { Producer } from '@/types/staking';
import { ValidatorItem } from './ValidatorItem';

interface Props {
  validators: readonly Producer[];
  /** The accounts of the producers that the user has already chosen. */
  selectedValidators: readonly string[];
  onSelectValidator: (producer: Producer) => void;
  isOpen: boolean;
  onClose: () => void;
  testID: string;
}

/** Lists all producers, and lets the user choose one that is not chosen yet. */
export function SelectValidatorModal({ validators, selectedValidators, testID, ...props }: Props) {
  const title = useTranslation()('titles.selectProducer');
  const headerID = `${testID}-SelectValidatorModal-Header`;
  return (
    <Sheet
      isOpen={props.isOpen}
      onClose={props.onClose}
      label={title}
      height={W_HEIGHT - STATUSBAR_HEIGHT}
      header={
        <View testID={headerID}>
          <SheetHeader
            title={title}
            onClose={props.onClose}
            closeButtonSide="left"
            isDark
            closeTestID={`${headerID}_button`}
          />
        </View>
      }
      isDark
      withoutScrollView
      testID={testID}
    >
      <SheetList
        data={validators}
        extraData={selectedValidators}
        keyExtractor={({ owner }) => owner}
        contentContainerStyle={{ paddingBottom: BOTTOM_INSET }}
        renderItem={({ item }) => {
          const isChosen = selectedValidators.includes(item.owner);
          return (
            <ValidatorItem
              producer={item}
              right={<RadioButton light selected={isChosen} />}
              onPress={isChosen ? undefined : () => props.onSelectValidator(item)}
              testID={testID}
            />
          );
        }}
      />
    </Sheet>
  );
}
