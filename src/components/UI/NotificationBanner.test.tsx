import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { Colors } from '@/theme/theme';
import { NotificationBanner } from './NotificationBanner';

test.each([undefined, 'info'] as const)(
  'a banner of type %s has its message, an info icon and a blue background',
  (type) => {
    render(<NotificationBanner type={type} message="Check the address" />);
    const banner = screen.getByTestId('notification-container');
    expect(banner.textContent).toBe('Check the address');
    expect(banner.contains(screen.getByTestId('info-icon'))).toBe(true);
    const channels = Colors.infoBlue.match(/\w\w/g)?.map((hex) => Number.parseInt(hex, 16));
    expect(getComputedStyle(banner).backgroundColor).toContain(channels?.join(', '));
  },
);
