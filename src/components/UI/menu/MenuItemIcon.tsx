import type { ReactElement } from 'react';
import { ExploreIcon } from '@/components/Icons/ExploreIcon';
import { EyeIcon } from '@/components/Icons/EyeIcon';
import { EyeSlashIcon } from '@/components/Icons/EyeSlashIcon';
import { TickIcon } from '@/components/Icons/TickIcon';
import { ImageWithPreloader } from '../ImageWithPreloader';
import type { IconConfig, SystemSymbol } from './iconConfig';

/** Our drawings of the system's symbols, for the simulated iPhone. */
const symbols: Record<SystemSymbol['systemName'], typeof EyeIcon> = {
  safari: ExploreIcon,
  eye: EyeIcon,
  'eye.slash': EyeSlashIcon,
  checkmark: TickIcon,
};

const picture = { width: 24, height: 24 };

/** The icon of a menu row, in either of its forms. */
export function MenuItemIcon({ icon }: { icon: ReactElement | IconConfig }) {
  if (!('imageValue' in icon)) return icon;
  const { imageValue } = icon;
  if (typeof imageValue === 'object' && 'systemName' in imageValue) {
    const Drawing = symbols[imageValue.systemName];
    return <Drawing />;
  }
  return <ImageWithPreloader source={imageValue} imageStyle={picture} />;
}
