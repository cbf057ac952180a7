import { Icon } from './Icon';

interface Props {
  width?: number;
  height?: number;
}

export const TabBarPlusIcon = ({ width, height }: Props) => (
  <Icon
    width={width}
    height={height}
    color="#FFF"
    solid="M11 11V5a1 1 0 0 1 2 0v6h6a1 1 0 0 1 0 2h-6v6a1 1 0 0 1-2 0v-6H5a1 1 0 0 1 0-2Z"
  />
);
