/*
 * Copies text through Expo's clipboard module; a failed call rejects the promise.
 */
import { setStringAsync } from 'expo-clipboard';

export async function copyToClipboard(text: string): Promise<void> {
  await setStringAsync(text);
}
