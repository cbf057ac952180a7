import { setStringAsync } from 'expo-clipboard';

/** Returns whether the text was copied. A browser may refuse. */
export const copyToClipboard = (text: string): Promise<boolean> => setStringAsync(text);
