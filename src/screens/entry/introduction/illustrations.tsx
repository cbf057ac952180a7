/*
 * Builds the pictures for the slides as SVG components. One factory supplies the frame, the
 * scaling and the gradient behind each picture, and the pictures themselves are shapes at fixed
 * coordinates. The candles, coins and votes are calculated from small tables, so changing a
 * picture there mostly means changing its data.
 */
import type { ReactNode } from 'react';
import { Circle, Defs, G, LinearGradient, Path, Rect, Stop, Svg } from 'react-native-svg';
import { EMBLEM } from '@/components/Icons/emblem';
import { Colors } from '@/theme/theme';

// The illustrations of the introduction, 240 wide and 144 high.

const { white, positive } = Colors;
const violet = '#7c6cf2';
const amber = '#f5a742';
const blue = '#4c8dff';
/**
 * Both translucent whites let the gradient behind them show through, `soft` more strongly white
 * than `faint`.
 */
const faint = 'rgba(255, 255, 255, 0.12)';
const soft = 'rgba(255, 255, 255, 0.45)';

interface Props {
  /**
   * The height follows from it: a width of 200 gives a height of 120, and the drawing shrinks to
   * 200 / 240 of its coordinates.
   */
  width: number;
}

/**
 * `name` becomes the id of the gradient. It must differ between illustrations, because in a
 * browser the ids of all drawings on a page share one document. The background rectangle comes
 * first, since later shapes cover earlier ones. `drawing` is created once, when the module loads,
 * and reused by each render. The picture is hidden from screen readers.
 */
const illustration =
  (name: string, drawing: ReactNode) =>
  ({ width }: Props) => (
    <Svg width={width} height={width * 0.6} viewBox="0 0 240 144" aria-hidden>
      <Defs>
        <LinearGradient id={name} x1="0" y1="0" x2="1" y2="1">
          <Stop offset={0} stopColor="#3d4048" />
          <Stop offset={1} stopColor="#17181c" />
        </LinearGradient>
      </Defs>
      <Rect width={240} height={144} fill={`url(#${name})`} />
      {drawing}
    </Svg>
  );

/**
 * Spread this before a `strokeWidth` of the shape's own, because the later property wins. Shapes
 * without one get 4.
 */
const line = { fill: 'none', strokeWidth: 4, strokeLinecap: 'round' } as const;

/** Shows a fingerprint, a key and a phone. */
export const WaysToSignIn = illustration(
  'waysToSignIn',
  <>
    <Rect x={20} y={40} width={56} height={64} rx={14} fill={faint} />
    <Rect x={92} y={32} width={56} height={80} rx={14} fill={white} />
    <Rect x={164} y={40} width={56} height={64} rx={14} fill={faint} />
    <Path
      d="M37 79a11 11 0 0 1 22 0v4M43 88v-8a5 5 0 0 1 10 0v12M31 76a17 17 0 0 1 34 0"
      stroke={white}
      {...line}
      strokeWidth={3}
    />
    <Circle cx={113} cy={79} r={9} stroke={Colors.eerieBlack} {...line} />
    <Path d="M120 72l13-13M127 65l5 5" stroke={Colors.eerieBlack} {...line} />
    <Rect x={181} y={54} width={22} height={36} rx={5} stroke={white} {...line} strokeWidth={3} />
    <Path d="M189 84h6" stroke={white} {...line} strokeWidth={3} />
  </>,
);

/**
 * The white circle is drawn after the coloured ones and so covers their inner edges: it starts at
 * x = 80, while the violet one reaches to 96. The two arrows point towards it.
 */
export const Tokens = illustration(
  'tokens',
  <>
    <Circle cx={66} cy={80} r={30} fill={violet} />
    <Circle cx={174} cy={80} r={30} fill={amber} />
    <Circle cx={120} cy={70} r={40} fill={white} />
    <G transform="translate(96 55) scale(0.79)">
      <Path d={EMBLEM} fill={Colors.eerieBlack} />
    </G>
    <Path d="M52 80h18M63 73l7 7-7 7" stroke={white} {...line} />
    <Path d="M188 80h-18M177 73l-7 7 7 7" stroke={white} {...line} />
  </>,
);

/**
 * `top` and `height` describe the body, and the wick extends 9 beyond it at both ends: the first
 * body spans 74 to 100, its wick 65 to 109. An offset of 4.5 centres the wick, 2 wide, in the
 * body, 11 wide. `x` is the React key, so it must be unique.
 */
const candles = [
  { x: 28, top: 74, height: 26, rises: true },
  { x: 48, top: 62, height: 30, rises: true },
  { x: 68, top: 70, height: 20, rises: false },
  { x: 88, top: 48, height: 34, rises: true },
  { x: 108, top: 52, height: 24, rises: false },
  { x: 128, top: 34, height: 36, rises: true },
];

/** Shows a price chart beside a list of orders. */
export const ExchangePage = illustration(
  'exchangePage',
  <>
    {candles.map(({ x, top, height, rises }) => (
      <G key={x} fill={rises ? positive : Colors.cinnabar}>
        <Rect x={x} y={top} width={11} height={height} rx={2.5} />
        <Rect x={x + 4.5} y={top - 9} width={2} height={height + 18} rx={1} />
      </G>
    ))}
    {[0, 1, 2, 3, 4].map((row) => (
      <G key={row}>
        <Rect x={164} y={30 + row * 18} width={24} height={6} rx={3} fill={soft} />
        <Rect
          x={196}
          y={30 + row * 18}
          width={row % 2 ? 14 : 22}
          height={6}
          rx={3}
          fill={row < 2 ? Colors.cinnabar : positive}
        />
      </G>
    ))}
  </>,
);

/** The positions of the coins in four stacks. The top coin of each stack has another colour. */
const coins = [1, 2, 4, 6].flatMap((height, stack) =>
  Array.from({ length: height }, (_, coin) => ({
    x: 38 + stack * 43,
    y: 108 - coin * 12,
    isTop: coin === height - 1,
  })),
);

/** Shows growing stacks of coins. */
export const Staking = illustration(
  'staking',
  <>
    {coins.map(({ x, y, isTop }) => (
      <Rect
        key={`${x} ${y}`}
        x={x}
        y={y}
        width={34}
        height={9}
        rx={4.5}
        fill={isTop ? amber : white}
      />
    ))}
    <Path d="M44 78L92 62 136 42 178 22M166 20l13 1-4 12" stroke={positive} {...line} />
  </>,
);

/**
 * `width` is the filled part of a track 140 wide, so 116 fills about 83 percent, and a value above
 * 140 would stick out. The rows are 32 apart, and the first one gets the white circle with the
 * tick. The colours serve as React keys and must differ.
 */
const votes = [
  { width: 116, colour: positive },
  { width: 74, colour: blue },
  { width: 38, colour: violet },
];

/** Shows proposals with their votes. */
export const Governance = illustration(
  'governance',
  votes.map(({ width, colour }, row) => (
    <G key={colour}>
      <Circle cx={42} cy={40 + row * 32} r={10} fill={row === 0 ? white : faint} />
      {row === 0 && (
        <Path d="M37.5 40.5l3 3 6-7" stroke={Colors.eerieBlack} {...line} strokeWidth={2.5} />
      )}
      <Rect x={64} y={34 + row * 32} width={140} height={12} rx={6} fill={faint} />
      <Rect x={64} y={34 + row * 32} width={width} height={12} rx={6} fill={colour} />
    </G>
  )),
);
