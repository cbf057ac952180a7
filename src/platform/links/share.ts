import { Share as NativeShare } from 'react-native';

export interface ShareRequest {
  /** Android shares only the message, which must contain the URL there. */
  url?: string;
  message?: string;
  /** The title of Android's list of apps. */
  dialogTitle?: string;
}

/** Opens the system's share sheet. Returns false if the device has none. */
export type Share = (request: ShareRequest) => Promise<boolean>;

export const share: Share = async ({ url, message, dialogTitle }) => {
  const content = url === undefined ? { message: message ?? '' } : { url, message };
  await NativeShare.share(content, { dialogTitle });
  return true;
};
