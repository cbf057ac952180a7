import { setStringAsync } from 'expo-clipboard';

/** Whether the text is there now: a browser may refuse. */
export const copyToClipboard = (text: string): Promise<boolean> => setStringAsync(text);
