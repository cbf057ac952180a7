/*
 * Gives `ButtonIcon` a round white background and passes its other props through.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Colors } from '@/theme/theme';
import { ButtonIcon, type ButtonIconProps } from './ButtonIcon';

interface Props extends ButtonIconProps {
  size: number;
}

export const CircleButtonIcon = memo(function CircleButtonIcon({ size, style, ...props }: Props) {
  // Half the size as radius makes a circle: 40 gives 20. The caller's `style` comes last, so it
  // can override even these values.
  const circle = { width: size, height: size, borderRadius: size / 2 };
  return <ButtonIcon {...props} style={[styles.circle, circle, style]} />;
});

const styles = StyleSheet.create({
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.transparent,
    backgroundColor: Colors.white,
  },
});
