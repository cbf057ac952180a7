import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { VideoPoster } from './VideoPoster';
import { VideoWithPreloader } from './VideoWithPreloader';

const uri = 'https://films.example/waves';

test.each(['loadedMetadata', 'error'] as const)(
  'a poster shows a spinner until the video reports %s',
  (event) => {
    const { rerender } = render(<VideoPoster uri={uri} style={null} />);
    const shown = () => [
      screen.queryByRole('progressbar'),
      screen.queryByTestId('VideoPoster-Mark'),
    ];
    expect(shown()).toEqual([expect.anything(), null]);
    fireEvent[event](screen.getByTestId('Video'));
    expect(shown()).toEqual([null, expect.anything()]);
    // The list recycles the row for another video.
    rerender(<VideoPoster uri={`${uri}2`} style={null} />);
    expect(shown()).toEqual([expect.anything(), null]);
  },
);

test.each([
  [{ withRatio: true }, '200px', '20px'],
  [{ loaderSize: 'large' }, '300px', '36px'],
] as const)('a player with %o is %s wide and its spinner %s', (props, width, spinner) => {
  const frame = { left: 0, top: 0, width: 300, height: 200 };
  render(
    <VideoWithPreloader
      uri={uri}
      inlineFrame={frame}
      fullScreenFrame={frame}
      borderRadius={0}
      {...props}
    />,
  );
  const widthOf = (element: Element | null) => element && getComputedStyle(element).width;
  expect(widthOf(screen.getByTestId('VideoPlayer'))).toBe(width);
  expect(widthOf(screen.getByRole('progressbar').firstElementChild)).toBe(spinner);
});
