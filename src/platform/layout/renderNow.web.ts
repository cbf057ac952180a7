export { flushSync as renderNow } from 'react-dom';
