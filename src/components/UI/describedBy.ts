import { inBrowser } from '@/platform/target';

/**
 * For controls whose name only says which they are: screen readers add what stands in them. Browsers
 * take the ids of the texts, phones the texts.
 */
export const describedBy = (ids: readonly string[], texts: readonly unknown[]) =>
  inBrowser
    ? { 'aria-describedby': ids.join(' ') }
    : { accessibilityHint: texts.filter((text) => typeof text === 'string').join(', ') };
