/** Phones report their own insets. */
export { Fragment as PhoneInsets } from 'react';
