/** In the browser the size of the window is known from the beginning. */
export { App as Root } from './App';
