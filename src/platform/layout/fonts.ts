import { Inter_200ExtraLight } from '@expo-google-fonts/inter/200ExtraLight';
import { Inter_300Light } from '@expo-google-fonts/inter/300Light';
import { Inter_400Regular } from '@expo-google-fonts/inter/400Regular';
import { Inter_500Medium } from '@expo-google-fonts/inter/500Medium';
import { Inter_600SemiBold } from '@expo-google-fonts/inter/600SemiBold';
import { Inter_700Bold } from '@expo-google-fonts/inter/700Bold';
import { Outfit_600SemiBold } from '@expo-google-fonts/outfit/600SemiBold';
import { loadAsync } from 'expo-font';

let loading: Promise<void> | undefined;

/** Loads the app's fonts. If that fails, the system's fonts are used. */
export function loadFonts(): Promise<void> {
  loading ??= loadAsync({
    'Inter-ExtraLight': Inter_200ExtraLight,
    'Inter-Light': Inter_300Light,
    'Inter-Regular': Inter_400Regular,
    'Inter-Medium': Inter_500Medium,
    'Inter-SemiBold': Inter_600SemiBold,
    'Inter-Bold': Inter_700Bold,
    // Outfit replaces the theme's display font.
    'AtiplaND-Semibold': Outfit_600SemiBold,
  }).catch((error) => debug.error('The fonts could not be loaded', error));
  return loading;
}
