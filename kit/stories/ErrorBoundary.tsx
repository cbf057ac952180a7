/*
 * Renders a component that throws during rendering inside ErrorBoundary, which has to catch it.
 */
import { ErrorBoundary } from '@/navigation/ErrorBoundary';

export const fullScreen = true;

function Broken(): never {
  throw new Error('This widget is broken');
}

export const Page = () => (
  <ErrorBoundary>
    <Broken />
  </ErrorBoundary>
);
