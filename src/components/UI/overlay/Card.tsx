import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import {
  BOTTOM_INSET,
  NEW_TERMS_MODAL_MAX_HEIGHT,
  STATUSBAR_HEIGHT,
} from '@/platform/layout/constants';
import { Colors, MetricsSizes } from '@/theme/theme';
import { ModalLayer, type ModalProps, type Panel } from './ModalLayer';

interface CardProps extends ModalProps {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A card in the middle of the page that asks for a decision, so by default only its own buttons close it. */
export function Card({ isDismissable = false, ...props }: CardProps) {
  return (
    <ModalLayer {...props} isDismissable={isDismissable} position="center">
      {(panel) => <CardPanel panel={panel} {...props} />}
    </ModalLayer>
  );
}

function CardPanel({
  panel: { openProgress, height, attributes },
  style,
  children,
}: CardProps & { panel: Panel }) {
  const opening = useAnimatedStyle(() => ({
    opacity: height.get() > 0 ? openProgress.get() : 0,
    transform: [{ scale: 0.94 + 0.06 * openProgress.get() }],
  }));
  return (
    <Animated.View {...attributes} style={[styles.card, opening]}>
      <ScrollView
        bounces={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, style]}
      >
        {children}
      </ScrollView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    width: '100%',
    // Despite its name, this constant is a width.
    maxWidth: NEW_TERMS_MODAL_MAX_HEIGHT,
    marginTop: STATUSBAR_HEIGHT + MetricsSizes.medium,
    marginBottom: BOTTOM_INSET + MetricsSizes.medium,
    overflow: 'hidden',
    borderRadius: 20,
    backgroundColor: Colors.white,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  content: { padding: MetricsSizes.medium },
});
