import { View } from 'react-native';
import { CHEVRON } from './chevron';
import { Icon, type IconProps } from './Icon';

export const SmallArrowRightIcon = (props: IconProps) => (
  <View testID="Icon-SmallArrowRightIcon">
    <Icon {...props} viewBox="0 1 16 14" solid={CHEVRON} />
  </View>
);
