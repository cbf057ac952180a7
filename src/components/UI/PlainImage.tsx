import { Image, type ImageContentFit } from 'expo-image';
import type { ImageStyle, StyleProp } from 'react-native';
import type { ImageSource } from './imageSource';

export interface PlainImageProps {
  source: ImageSource;
  style?: StyleProp<ImageStyle>;
  contentFit?: ImageContentFit;
  /** When it changes, the image that was shown goes at once. */
  recyclingKey: string;
  testID?: string;
  onError(): void;
  /** Also after an error. */
  onLoadEnd(): void;
}

/** An image without placeholder or transition, which screen readers skip. */
export const PlainImage = (props: PlainImageProps) => <Image {...props} accessibilityLabel="" />;
