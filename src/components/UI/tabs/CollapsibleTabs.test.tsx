/*
 * Checks that the tab bar follows the number of tabs in both directions.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { CollapsibleTabs, type Tab } from './CollapsibleTabs';

test('the tab bar is shown only while there are several tabs', () => {
  const tokens: Tab = { name: 'tokens', label: 'Tokens', content: null };
  const nfts: Tab = { name: 'nfts', label: 'NFTs', content: null };
  // Later steps use `rerender` on this same mounted instance, so the bar must react to changed
  // props, not just to the first render.
  const { rerender } = render(<CollapsibleTabs tabs={[tokens]} />);
  expect(screen.queryByRole('tablist')).toBeNull();
  rerender(<CollapsibleTabs tabs={[tokens, nfts]} />);
  expect(screen.getAllByRole('tab')).toHaveLength(2);
  rerender(<CollapsibleTabs tabs={[tokens]} />);
  expect(screen.queryByRole('tablist')).toBeNull();
});
