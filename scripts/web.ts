/*
 * Exports the web build and prints its size, or the error with exit code 1.
 */
import { exportWeb } from './bundle';

exportWeb().then(
  ({ kilobytes }) =>
    console.log(`The web build is in dist/web: ${kilobytes} KB before the first screen.`),
  (error) => {
    console.error(error.message);
    process.exitCode = 1;
  },
);
