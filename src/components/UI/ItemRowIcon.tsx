import { isValidElement, memo, type ReactElement } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ArrowRightIcon } from '@/components/Icons/ArrowRightIcon';
import { MetricsSizes } from '@/theme/theme';
import { ImageWithPreloader } from './ImageWithPreloader';
import type { ImageSource } from './imageSource';
import { VideoPoster } from './video/VideoPoster';

export const EItemRowTypes = { transfer: 0, token: 1, nft: 2 } as const;
export type EItemRowTypes = (typeof EItemRowTypes)[keyof typeof EItemRowTypes];

export interface ItemRowIconProps {
  /** The images of NFTs are square. The icon of a transfer has a small arrow on it. */
  type?: EItemRowTypes;
  iconSource?: ImageSource | ReactElement;
  /** A video whose first frame is shown. It replaces `iconSource`, unless that is an element. */
  videoSource?: { uri: string };
  fallbackSource?: ImageSource;
  emptyImgSource?: ImageSource;
  /** The style of the wrapper, which only images have. */
  wrapperIconStyles?: StyleProp<ViewStyle>;
  iconStyle?: StyleProp<ImageStyle>;
}

export const ItemRowIcon = memo(function ItemRowIcon({
  type = EItemRowTypes.token,
  iconSource,
  videoSource,
  fallbackSource,
  emptyImgSource,
  wrapperIconStyles,
  iconStyle,
}: ItemRowIconProps) {
  function icon() {
    if (isValidElement(iconSource)) return <View style={styles.icon}>{iconSource}</View>;
    if (videoSource)
      return <VideoPoster uri={videoSource.uri} style={[styles.icon, styles.square]} />;
    if (!iconSource) return null;
    return (
      <ImageWithPreloader
        source={iconSource}
        fallbackSource={fallbackSource}
        emptyImgSource={emptyImgSource}
        hasSpinner={false}
        wrapperStyle={[styles.icon, wrapperIconStyles]}
        imageStyle={[type === EItemRowTypes.nft ? styles.square : styles.circle, iconStyle]}
      />
    );
  }
  return (
    <View>
      {icon()}
      {type === EItemRowTypes.transfer && (
        <View style={styles.badge}>
          <ArrowRightIcon />
        </View>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  icon: { marginRight: MetricsSizes.regular },
  circle: { width: 40, height: 40, borderRadius: 50 },
  square: { width: 50, height: 50, borderRadius: 12 },
  badge: { position: 'absolute', right: 6, bottom: -10, width: 16, height: 16 },
});
