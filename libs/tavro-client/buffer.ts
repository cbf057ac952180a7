// Users of the library get this class from here, because browsers and phones have none of their own.
// "buffer" alone would name the class of Node.js, whose types allow `subarray(1).toString('hex')`. On phones
// `subarray` returns plain bytes, which have no such string: use `slice`.
export { Buffer } from 'buffer/index.js';
