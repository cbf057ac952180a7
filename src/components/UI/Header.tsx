import { memo, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { HEADER_MIN_HEIGHT } from '@/platform/layout/constants';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { BlurredCirclesBackground } from './BlurredCirclesBackground';
import { Text } from './Text';

interface Props {
  /** Makes the header white with black text. By default it is black with white text. */
  light?: boolean;
  headerLeft?: ReactNode;
  /** A string may wrap to further lines. An element is shortened to one line. */
  title?: ReactNode;
  headerRight?: ReactNode;
  /** The style of the row inside the header. */
  wrapperStyle?: StyleProp<ViewStyle>;
  /** The style of the whole header. */
  containerStyle?: StyleProp<ViewStyle>;
}

/** The header of a screen for which the navigator renders none. */
export const Header = memo(function Header({ light, title, ...props }: Props) {
  const titleProps =
    typeof title === 'string' ? {} : { numberOfLines: 1, ellipsizeMode: 'middle' as const };
  return (
    <SafeAreaView
      edges={['top']}
      style={[styles.container, light && styles.lightContainer, props.containerStyle]}
      testID="Header-SafeAreaWrapper"
    >
      {!light && (
        <BlurredCirclesBackground
          horizontalFlipped
          height={HEADER_MIN_HEIGHT}
          blurAmount={25}
          offset={3}
        />
      )}
      <View style={[styles.row, props.wrapperStyle]} testID="Header-Wrapper">
        {props.headerLeft ?? <View style={styles.spacer} />}
        {title ? (
          <Text role="heading" style={[styles.title, light && styles.lightTitle]} {...titleProps}>
            {title}
          </Text>
        ) : null}
        {props.headerRight ?? <View style={styles.spacer} />}
      </View>
    </SafeAreaView>
  );
});

const styles = StyleSheet.create({
  container: { alignItems: 'flex-start', zIndex: 100, backgroundColor: Colors.black },
  lightContainer: { backgroundColor: Colors.white },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: '100%',
    padding: MetricsSizes.regular,
  },
  spacer: { width: 24, height: 24 },
  title: {
    flex: 1,
    marginHorizontal: MetricsSizes.small,
    textAlign: 'center',
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.regular,
    color: Colors.white,
  },
  lightTitle: { color: Colors.black },
});
