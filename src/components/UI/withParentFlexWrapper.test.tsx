import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { withParentFlexWrapper } from './withParentFlexWrapper';

test('a wrapped page gets its props, and the element around the wrapper fills the remaining height', () => {
  const Page = withParentFlexWrapper(({ title }: { title: string }) => <p>{title}</p>);
  const { container } = render(<Page title="Tokens" />);
  expect(screen.getByText('Tokens').parentElement?.className).toBe('listWrapper');
  expect(container.style.flexGrow).toBe('1');
});
