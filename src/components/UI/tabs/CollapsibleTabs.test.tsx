import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { CollapsibleTabs, type Tab } from './CollapsibleTabs';

test('the tab bar comes with the second tab, and goes with it', () => {
  const tokens: Tab = { name: 'tokens', label: 'Tokens', content: null };
  const nfts: Tab = { name: 'nfts', label: 'NFTs', content: null };
  const { rerender } = render(<CollapsibleTabs tabs={[tokens]} />);
  expect(screen.queryByRole('tablist')).toBeNull();
  rerender(<CollapsibleTabs tabs={[tokens, nfts]} />);
  expect(screen.getAllByRole('tab')).toHaveLength(2);
  rerender(<CollapsibleTabs tabs={[tokens]} />);
  expect(screen.queryByRole('tablist')).toBeNull();
});
