import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ImageWithPreloader } from './ImageWithPreloader';

const [first, second, fallback, empty] = ['first', 'second', 'fallback', 'empty'].map((name) => ({
  uri: `https://pictures.example/${name}.png`,
})) as [{ uri: string }, { uri: string }, { uri: string }, { uri: string }];

const picture = () => screen.getByTestId('picture').querySelector('img') as HTMLImageElement;
const isLoading = () => screen.queryByRole('progressbar') !== null;

test('a picture that fails is replaced by the next one, and a new picture starts over', () => {
  const onError = vi.fn();
  const others = { fallbackSource: fallback, emptyImgSource: empty, testID: 'picture', onError };
  const { rerender } = render(<ImageWithPreloader source={first} {...others} />);
  expect(picture().src).toBe(first.uri);
  expect(isLoading()).toBe(true);

  fireEvent.error(picture());
  expect(picture().src).toBe(fallback.uri);
  expect(isLoading()).toBe(true);
  fireEvent.error(picture());
  expect(picture().src).toBe(empty.uri);
  fireEvent.error(picture());
  expect(isLoading()).toBe(false);
  expect(onError).toHaveBeenCalledTimes(3);

  rerender(<ImageWithPreloader source={second} {...others} />);
  expect(picture().src).toBe(second.uri);
  fireEvent.error(picture());
  expect(picture().src).toBe(fallback.uri);
  fireEvent.load(picture());
  expect(isLoading()).toBe(false);
});
