import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ImageWithPreloader } from './ImageWithPreloader';

const [first, second, fallback, empty] = ['first', 'second', 'fallback', 'empty'].map((name) => ({
  uri: `https://images.example/${name}.png`,
})) as [{ uri: string }, { uri: string }, { uri: string }, { uri: string }];

const image = () => screen.getByTestId('image').querySelector('img') as HTMLImageElement;
const isLoading = () => screen.queryByRole('progressbar') !== null;

test('an image that fails is replaced by the next one, and a new image starts over', () => {
  const onError = vi.fn();
  const others = { fallbackSource: fallback, emptyImgSource: empty, testID: 'image', onError };
  const { rerender } = render(<ImageWithPreloader source={first} {...others} />);
  expect(image().src).toBe(first.uri);
  expect(isLoading()).toBe(true);

  fireEvent.error(image());
  expect(image().src).toBe(fallback.uri);
  expect(isLoading()).toBe(true);
  fireEvent.error(image());
  expect(image().src).toBe(empty.uri);
  fireEvent.error(image());
  expect(isLoading()).toBe(false);
  expect(onError).toHaveBeenCalledTimes(3);

  rerender(<ImageWithPreloader source={second} {...others} />);
  expect(image().src).toBe(second.uri);
  fireEvent.error(image());
  expect(image().src).toBe(fallback.uri);
  fireEvent.load(image());
  expect(isLoading()).toBe(false);
});
