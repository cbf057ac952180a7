import { View } from 'react-native';
import { Breathing, Skeleton } from '@/components/UI/Skeleton';
import { Colors } from '@/theme/theme';

export const OnLight = () => (
  <Breathing>
    <Skeleton width={120} height={14} />
    <Skeleton width={80} height={12} style={{ marginTop: 10 }} />
  </Breathing>
);

export const OnDark = () => (
  <View style={{ padding: 20, backgroundColor: Colors.black }}>
    <Breathing>
      <Skeleton isDark width={180} height={30} />
    </Breathing>
  </View>
);
