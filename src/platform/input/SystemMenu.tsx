import { requireNativeView } from 'expo';
import type { ComponentType } from 'react';
import { Image, type NativeSyntheticEvent, StyleSheet, type ViewProps } from 'react-native';
import { target } from '../target';

export interface SystemMenuProps {
  rows: readonly {
    title: string;
    /** An image of the app, or a symbol of the system. */
    icon?: number | { uri: string } | { systemName: string };
  }[];
  onChoose(title: string): void;
  onVisibility(isOpened: boolean): void;
}

interface NativeProps extends ViewProps {
  rows: { title: string; systemName?: string; imageUri?: string }[];
  onChoose(event: NativeSyntheticEvent<{ title: string }>): void;
  onVisibility(event: NativeSyntheticEvent<{ isOpened: boolean }>): void;
}

function nativeRow({ title, icon }: SystemMenuProps['rows'][number]) {
  if (!icon) return { title };
  if (typeof icon === 'object' && 'systemName' in icon) return { title, ...icon };
  return { title, imageUri: Image.resolveAssetSource(icon).uri };
}

function iosMenu() {
  const NativeMenu = requireNativeView<NativeProps>('SystemMenu');
  return ({ rows, onChoose, onVisibility }: SystemMenuProps) => (
    <NativeMenu
      rows={rows.map(nativeRow)}
      onChoose={({ nativeEvent }) => onChoose(nativeEvent.title)}
      onVisibility={({ nativeEvent }) => onVisibility(nativeEvent.isOpened)}
      style={StyleSheet.absoluteFill}
      testID="SystemMenu"
    />
  );
}

/**
 * An invisible view that covers its parent and opens the system's menu when it is tapped. Only iPhones
 * have such a menu. modules/system-menu, which shows it, has not been tried on a device.
 */
export const SystemMenu: ComponentType<SystemMenuProps> | undefined =
  target === 'ios' ? iosMenu() : undefined;
