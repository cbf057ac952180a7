import { View } from 'react-native';
import { Skeleton } from '@/components/UI/Skeleton';
import { Colors } from '@/types/theme';

export const OnLight = () => (
  <View style={{ gap: 10 }}>
    <Skeleton width={120} height={14} />
    <Skeleton width={80} height={12} />
  </View>
);

export const OnDark = () => (
  <View style={{ padding: 20, backgroundColor: Colors.black }}>
    <Skeleton isDark width={180} height={30} />
  </View>
);
