import { StyleSheet } from 'react-native';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { defaultToken, imageAt } from '@/components/UI/imageSource';
import { useSelector } from '@/store/hooks';
import { activeAssetMarketToken } from '@/store/selectors/activeAsset';

/** The small icon of the active asset in the details of a transfer. */
export function ActiveAssetIcon() {
  const iconurl = useSelector(activeAssetMarketToken)?.iconurl;
  return (
    <ImageWithPreloader
      source={iconurl ? imageAt(iconurl) : defaultToken}
      fallbackSource={defaultToken}
      hasSpinner={false}
      imageStyle={styles.icon}
    />
  );
}

const styles = StyleSheet.create({ icon: { width: 24, height: 24, borderRadius: 12 } });
