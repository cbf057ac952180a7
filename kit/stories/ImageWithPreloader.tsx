/*
 * Shows network icons, the default images, and an image whose sources cannot be loaded. The
 * pictures come from helpers and shared constants, and the styles here decide their size and
 * shape.
 */
import { StyleSheet, View } from 'react-native';
import { getNetworkIcon } from '@/components/Icons/networkIcons';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { defaultToken, emptyImage, imageAt } from '@/components/UI/imageSource';
import { NETWORK_DICT } from '@/types/chains';

export const Networks = () => (
  <View style={styles.row}>
    {NETWORK_DICT.map(({ key }) => (
      <View key={key}>{getNetworkIcon(key, 40)}</View>
    ))}
  </View>
);

export const DefaultImages = () => (
  <View style={styles.row}>
    <ImageWithPreloader source={getAvatarSource()} imageStyle={styles.avatar} />
    <ImageWithPreloader source={defaultToken} imageStyle={styles.avatar} />
    <ImageWithPreloader source={emptyImage} imageStyle={styles.image} />
  </View>
);

/**
 * The source and its fallback are both broken data URIs, so both attempts fail without any
 * network. That leaves emptyImgSource as the last picture to show.
 */
export const Failed = () => (
  <ImageWithPreloader
    source={imageAt('data:image/png,broken')}
    fallbackSource={imageAt('data:image/png,broken-too')}
    emptyImgSource={emptyImage}
    imageStyle={styles.image}
  />
);

/**
 * A radius of 40 is half of 80 and turns the avatar into a circle, while 12 on a side of 120 only
 * rounds the corners.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: 12 },
  avatar: { width: 80, height: 80, borderRadius: 40 },
  image: { width: 120, height: 120, borderRadius: 12 },
});
