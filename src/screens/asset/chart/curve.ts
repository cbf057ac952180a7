/**
 * Returns a smooth SVG path through the points. Between two points it is never higher or lower than
 * both of them (Steffen's method): a chart must not show a price that nobody paid.
 */
export function curveThrough(xs: readonly number[], ys: readonly number[]): string {
  'worklet';
  const slopeAfter = (i: number) => {
    if (i < 0 || i + 1 >= xs.length) return 0;
    const run = (xs[i + 1] ?? 0) - (xs[i] ?? 0);
    const rise = (ys[i + 1] ?? 0) - (ys[i] ?? 0);
    return run > 0 ? rise / run : 0;
  };
  const tangentAt = (i: number) => {
    const before = slopeAfter(i - 1);
    const after = slopeAfter(i);
    const least = Math.min(Math.abs(before), Math.abs(after), Math.abs(before + after) / 4);
    return (Math.sign(before) + Math.sign(after)) * least;
  };
  const at = (x: number, y: number) => `${Math.round(x * 100) / 100} ${Math.round(y * 100) / 100}`;

  let [x0 = 0] = xs;
  let [y0 = 0] = ys;
  // A line without length makes the round cap of a single point visible.
  let path = `M${at(x0, y0)}L${at(x0, y0)}`;
  for (let i = 1; i < xs.length; i++) {
    const x = xs[i] ?? 0;
    const y = ys[i] ?? 0;
    const third = (x - x0) / 3;
    const control1 = at(x0 + third, y0 + tangentAt(i - 1) * third);
    const control2 = at(x - third, y - tangentAt(i) * third);
    path += `C${control1} ${control2} ${at(x, y)}`;
    x0 = x;
    y0 = y;
  }
  return path;
}
