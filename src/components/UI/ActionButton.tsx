import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { W_WIDTH } from '@/platform/layout/constants';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { PressArea } from './PressArea';
import { Text } from './Text';

interface Props {
  /** The translated title. */
  title: string;
  icon: ReactElement;
  onPress: () => void;
  /** Use this on a dark background. */
  light?: boolean;
  /** A pending button is dimmed but keeps its place, so that no other button moves under the finger. */
  isPending?: boolean;
}

/** An icon with a title below it, for the row of actions below a balance. */
export const ActionButton = ({ title, icon, onPress, light, isPending }: Props) => (
  <PressArea
    onPress={onPress}
    disabled={isPending}
    hitSlop={MetricsSizes.tiny}
    style={[styles.button, isPending && styles.pending]}
    testID={`ActionsButtons-${title}`}
  >
    <View style={[styles.tile, light && styles.lightTile]}>{icon}</View>
    <Text
      style={[styles.title, light && styles.lightTitle]}
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.6}
      allowFontScaling={false}
    >
      {title}
    </Text>
  </PressArea>
);

/** A quarter of the screen without its margins. */
const MAX_WIDTH = (W_WIDTH - 2 * MetricsSizes.small) / 4;
const WIDTH = Math.min(75, MAX_WIDTH);

const styles = StyleSheet.create({
  button: {
    // Four buttons fit on the narrowest screen: the gaps shrink before the titles do.
    width: WIDTH,
    marginHorizontal: Math.min(MetricsSizes.tiny, (MAX_WIDTH - WIDTH) / 2),
    alignItems: 'center',
  },
  pending: { opacity: 0.4 },
  tile: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: Colors.black,
  },
  lightTile: { backgroundColor: Colors.white },
  title: {
    marginTop: MetricsSizes.extraTiny,
    textAlign: 'center',
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.large,
  },
  lightTitle: { color: Colors.white },
});
