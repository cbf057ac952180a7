import { screen } from '@testing-library/react';
import { type ComponentType, useLayoutEffect } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { lazyScreen } from './lazyScreen';

function Sibling({ onLayout }: { onLayout: () => void }) {
  useLayoutEffect(onLayout, [onLayout]);
  return null;
}

test('a screen appears if its preload ends between the first render and its effects', async () => {
  let finishLoading: (code: ComponentType) => void = () => {};
  const code = new Promise<ComponentType>((resolve) => {
    finishLoading = resolve;
  });
  const Screen = lazyScreen(() => code);
  const preload = Screen.preload();
  // `act` would run all effects at once.
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', false);
  const root = createRoot(document.body.appendChild(document.createElement('div')));
  onTestFinished(() => {
    root.unmount();
    vi.unstubAllGlobals();
  });
  root.render(
    <>
      <Screen />
      <Sibling onLayout={() => finishLoading(() => 'Loaded')} />
    </>,
  );
  await preload;
  await vi.waitFor(() => expect(screen.getByText('Loaded')).toBeTruthy());
});
