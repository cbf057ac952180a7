import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { StatusBar } from 'react-native';
import { target } from '@/platform/target';

/** Sets the colour of the status bar's texts on an iPhone each time the screen gains the focus. */
export function useStatusBar(style: 'dark-content' | 'light-content'): void {
  useFocusEffect(
    useCallback(() => {
      if (target === 'ios') StatusBar.setBarStyle(style, true);
    }, [style]),
  );
}
