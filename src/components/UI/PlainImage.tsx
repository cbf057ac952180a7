import { Image, type ImageContentFit } from 'expo-image';
import type { ImageStyle, StyleProp } from 'react-native';
import type { ImageSource } from './imageSource';

export interface PlainImageProps {
  source: ImageSource;
  style?: StyleProp<ImageStyle>;
  contentFit?: ImageContentFit;
  /** When the key changes, the previous image is removed at once. */
  recyclingKey: string;
  testID?: string;
  onError(): void;
  /** Called when the image has loaded or failed. */
  onLoadEnd(): void;
}

/** An image without a placeholder or transition, which screen readers skip. */
export const PlainImage = (props: PlainImageProps) => <Image {...props} accessibilityLabel="" />;
