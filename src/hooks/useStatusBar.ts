import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { StatusBar } from 'react-native';
import { target } from '@/platform/target';

/** Sets the colour of the status bar's texts each time the screen gains the focus. The bar itself is transparent. */
export function useStatusBar(style: 'dark-content' | 'light-content'): void {
  useFocusEffect(
    useCallback(() => {
      if (target !== 'web') StatusBar.setBarStyle(style, true);
    }, [style]),
  );
}
