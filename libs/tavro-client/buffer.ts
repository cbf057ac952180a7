// Users of the library get this class from here, because browsers and phones have none of their own.
export { Buffer } from 'buffer';
