import type { HasScreen } from '@/hooks/useHasScreen';
import { rootScreens } from './rootScreens';
import { settingsScreens, tabScreens, walletScreens } from './screens';

const tables: object[] = [rootScreens, tabScreens, walletScreens, settingsScreens];
const names = new Set(
  tables.flatMap(Object.entries).flatMap(([name, screen]) => (screen ? [name] : [])),
);

export const hasScreen: HasScreen = (name) => names.has(name);
