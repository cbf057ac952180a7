/*
 * Draws a filled page with a heading and text lines at a fixed size. The outer group sets a white
 * fill without stroke, which the page itself overrides with black, and the inner group fades the
 * text lines but not the heading.
 */
import { G, Rect } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const DocumentIcon = () => (
  <Icon width={64} height={80} viewBox="0 0 64 80">
    <G stroke="none" fill={Colors.white}>
      <Rect width={64} height={80} rx={8} fill={Colors.black} />
      <Rect x={12} y={14} width={24} height={8} rx={2} />
      <G opacity={0.5}>
        <Rect x={12} y={30} width={40} height={4} rx={2} />
        <Rect x={12} y={40} width={40} height={4} rx={2} />
        <Rect x={12} y={50} width={40} height={4} rx={2} />
        <Rect x={12} y={60} width={16} height={6} rx={2} />
        <Rect x={36} y={60} width={16} height={6} rx={2} />
      </G>
    </G>
  </Icon>
);
