import { render, screen } from '@testing-library/react';
import type { ComponentType } from 'react';
import { expect, test } from 'vitest';
import type { IconProps } from './Icon';

const inAnyColour =
  'ArrowBottom SmallArrow SmallArrowLeft SmallArrowRight SmallArrowBottom Arrow Cross Edit Exchange ' +
  'Explore ExternalLink EyeSlash Eye NorvixLogo Tick Home Chart User Scanner SmallCross Menu Warning ' +
  'Key Info Link Lock Copy Search Backspace BigTick AppSettings BackUp Currency Face Notifications ' +
  'PaperPlane ProfileSettings StatusInfo Verified World Calendar Filters RotatingArrowBottom Share ' +
  'ArrowTopRight Playback Portfolio Pause FullScreen ExitFullScreen Check Download Money CircleCross ' +
  'CircleCheck CircleQuestionMark Bin';
const inOwnColours =
  'ArrowTop Document DocumentOutline NorvixOutline TabBarPlus Tavro ArrowRight BigCross Camera Clock ' +
  'Coins Dollar Laptop Yubikey TouchID Ethereum Mobile Corbantix Form FromCorbantix Switch';

async function renderIcon(name: string, props: IconProps): Promise<string> {
  const icons: Record<string, ComponentType<IconProps>> = await import(`./${name}Icon.tsx`);
  const Icon = icons[`${name}Icon`];
  if (!Icon) throw new Error(`There is no ${name}Icon`);
  return render(<Icon {...props} />).container.innerHTML;
}

test.each(inAnyColour.split(' '))('%sIcon has the colour that it is given', async (name) => {
  expect(await renderIcon(name, { color: '#123456' })).toMatch(/(stroke|fill)="#123456"/);
});

test.each(inOwnColours.split(' '))('%sIcon keeps its own colours', async (name) => {
  const html = await renderIcon(name, { color: '#123456' });
  expect(html).toContain('<svg');
  expect(html).not.toContain('#123456');
});

test('only an icon with a label is read aloud', async () => {
  expect(await renderIcon('Lock', {})).toContain('aria-hidden="true"');
  await renderIcon('Lock', { accessibilityLabel: 'Locked' });
  expect(screen.getByRole('img', { name: 'Locked' })).toBeTruthy();
});
