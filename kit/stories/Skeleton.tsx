import { View } from 'react-native';
import { Skeleton, SkeletonGroup } from '@/components/UI/Skeleton';
import { Colors } from '@/theme/theme';

export const OnLight = () => (
  <SkeletonGroup>
    <Skeleton width={120} height={14} />
    <Skeleton width={80} height={12} style={{ marginTop: 10 }} />
  </SkeletonGroup>
);

export const OnDark = () => (
  <View style={{ padding: 20, backgroundColor: Colors.black }}>
    <SkeletonGroup>
      <Skeleton isDark width={180} height={30} />
    </SkeletonGroup>
  </View>
);
