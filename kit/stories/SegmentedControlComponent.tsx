/*
 * Shows the segmented control with its default look, light, with long labels, and disabled.
 * Control supplies the selection state that the component takes through its props.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { SegmentedControlComponent } from '@/components/UI/SegmentedControlComponent';
import { Colors } from '@/theme/theme';

type Props = Partial<Parameters<typeof SegmentedControlComponent>[0]>;

function Control({ values = ['1D', '1W', '1M', '1Y', 'All'], ...props }: Props) {
  const [value, setValue] = useState(values[0] ?? '');
  // The state holds the value, not its position: with '1M' selected, indexOf gives 2. The props
  // are spread last, so a caller can override even the selection.
  return (
    <SegmentedControlComponent
      values={values}
      selectedIndex={values.indexOf(value)}
      onValueChange={setValue}
      {...props}
    />
  );
}

export const Default = () => <Control />;
export const Light = () => (
  <View style={{ padding: 10, backgroundColor: Colors.black }}>
    <Control light />
  </View>
);
/**
 * The labels match the values by position, while the state still holds values such as 'own'.
 */
export const LongLabels = () => (
  <Control
    values={['own', 'other', 'new']}
    labels={['My own address', 'Someone else’s address', 'A new one']}
  />
);
export const Disabled = () => <Control disabled />;
