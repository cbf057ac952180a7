import { View } from 'react-native';
import { Icon, type IconProps } from './Icon';

/** `size` changes only the space around the tick, and not the tick itself. */
export const CheckIcon = ({ size = 24, ...props }: IconProps) => (
  <View testID="Icon-CheckIcon">
    <Icon
      {...props}
      size={size}
      viewBox={`0 0 ${size} ${size}`}
      solid="M5.71 12.29 9 15.59l9.29-9.3a1 1 0 0 1 1.42 1.42l-10 10a1 1 0 0 1-1.42 0l-4-4a1 1 0 0 1 1.42-1.42Z"
    />
  </View>
);
