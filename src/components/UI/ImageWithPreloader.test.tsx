/*
 * Fires `load` and `error` on the `img` element by hand, so that no result depends on a network.
 * After the events the tests check which address is shown, and whether the spinner or the image is
 * visible.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ImageWithPreloader } from './ImageWithPreloader';

/**
 * The component compares sources by identity, so each object is created once and reused.
 */
const imageNamed = (name: string) => ({ uri: `https://images.example/${name}.png` });
const first = imageNamed('first');
const second = imageNamed('second');
const fallback = imageNamed('fallback');
const empty = imageNamed('empty');

const image = () => screen.getByTestId('image').querySelector('img') as HTMLImageElement;
const isLoading = () => screen.queryByRole('progressbar') !== null;

test('an image that fails is replaced by one fallback after the other, and a new source starts over', () => {
  const onError = vi.fn();
  const otherProps = { fallbackSource: fallback, emptyImgSource: empty, testID: 'image', onError };
  const { rerender } = render(<ImageWithPreloader source={first} {...otherProps} />);
  expect(image().src).toBe(first.uri);
  expect(isLoading()).toBe(true);

  fireEvent.error(image());
  expect(image().src).toBe(fallback.uri);
  expect(isLoading()).toBe(true);
  fireEvent.error(image());
  expect(image().src).toBe(empty.uri);
  // No replacement is left, so the spinner stops although no image has loaded.
  fireEvent.error(image());
  expect(isLoading()).toBe(false);
  expect(onError).toHaveBeenCalledTimes(3);

  rerender(<ImageWithPreloader source={second} {...otherProps} />);
  expect(image().src).toBe(second.uri);
  // The fallback failed for the first source, yet it is tried again for the new one.
  fireEvent.error(image());
  expect(image().src).toBe(fallback.uri);
  fireEvent.load(image());
  expect(isLoading()).toBe(false);
});

test('an image is hidden until its size is known, and replaced if it has too many pixels', () => {
  render(<ImageWithPreloader source={first} fallbackSource={fallback} testID="image" />);
  // The spies belong to this one element, so it must stay in place when its source changes. 16,000
  // × 16,000 is 256 million pixels, which is too many. With a width of 1000 it is 16 million,
  // which is accepted.
  const sizes = vi.spyOn(image(), 'naturalWidth', 'get').mockReturnValue(16_000);
  vi.spyOn(image(), 'naturalHeight', 'get').mockReturnValue(16_000);
  fireEvent.load(image());
  expect(image().src).toBe(fallback.uri);
  expect(image().style.visibility).toBe('hidden');
  sizes.mockReturnValue(1000);
  fireEvent.load(image());
  expect(image().style.visibility).toBe('visible');
});
