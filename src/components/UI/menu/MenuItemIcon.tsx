import type { ReactElement } from 'react';
import { ExploreIcon } from '@/components/Icons/ExploreIcon';
import { EyeIcon } from '@/components/Icons/EyeIcon';
import { EyeSlashIcon } from '@/components/Icons/EyeSlashIcon';
import { TickIcon } from '@/components/Icons/TickIcon';
import { ImageWithPreloader } from '../ImageWithPreloader';
import type { IconConfig, SystemSymbol } from './iconConfig';

/** The icons that replace the system's symbols on the simulated iPhone. */
const symbols: Record<SystemSymbol['systemName'], typeof EyeIcon> = {
  safari: ExploreIcon,
  eye: EyeIcon,
  'eye.slash': EyeSlashIcon,
  checkmark: TickIcon,
};

const imageStyle = { width: 24, height: 24 };

/** The icon of a menu row, which is either an element or the description of an iPhone's icon. */
export function MenuItemIcon({ icon }: { icon: ReactElement | IconConfig }) {
  if (!('imageValue' in icon)) return icon;
  const { imageValue } = icon;
  if (typeof imageValue === 'object' && 'systemName' in imageValue) {
    const SymbolIcon = symbols[imageValue.systemName];
    return <SymbolIcon />;
  }
  return <ImageWithPreloader source={imageValue} imageStyle={imageStyle} />;
}
