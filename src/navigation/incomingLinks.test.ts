import { expect, test, vi } from 'vitest';
import { links } from '@/platform/links/links';
import { shownToasts } from '@/services/feedback/toast';
import { readLaunchLink } from './incomingLinks';

test('the user is told if the link that has opened the app cannot be read', async () => {
  vi.spyOn(links, 'launchLink').mockRejectedValue(new Error('No activity'));
  await readLaunchLink();
  expect(shownToasts.get().map(({ message }) => message)).toEqual([
    'Error handling initial deep-link: No activity',
  ]);
});
