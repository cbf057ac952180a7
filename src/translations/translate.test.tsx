import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { tables } from './languages';
import { changeLanguage, translate, useTranslation } from './translate';

const { nl, zhCN } = tables;
afterEach(async () => {
  await act(() => changeLanguage('en'));
  Object.assign(tables, { nl, zhCN });
});

function Texts() {
  const t = useTranslation();
  return <p>{[t('fee'), t('uptime'), t('time.day', { count: 2 })].join()}</p>;
}

test('a count of 1 or no count selects the singular, and any other count the plural', () => {
  expect([0, 1, 5].map((count) => translate('time.minute', { count }))).toEqual([
    '0 minutes',
    '1 minute',
    '5 minutes',
  ]);
  expect(translate('buttons.sendItems', { count: 3 })).toBe('Send Items');
  expect(translate('errors.onlySupportedOnChains', { chainList: 'Ethereum' })).toContain(
    'on the Ethereum network',
  );
});

test('values are inserted as they are', () => {
  const actor = `<b>&'/ $t(fee) $& {{actor}}`;
  expect(translate('errors.accountNotFound', { actor })).toBe(
    `Account with name ${actor} is not found`,
  );
  expect(translate('staking.waitSomeTime', { time: '1:02:03' })).toBe(
    'Please wait 1:02:03 to claim again',
  );
});

test('components show a new language at once, and the English text where it has none', async () => {
  tables.nl = async () => ({
    fee: 'Kosten',
    time: { day: '{{count}} dag', day_plural: '{{count}} dagen' },
  });
  render(<Texts />);
  screen.getByText('Fee,Uptime,2 days');
  await act(() => changeLanguage('nl'));
  screen.getByText('Kosten,Uptime,2 dagen');
});

test('the last chosen language is shown, and one that cannot be loaded changes nothing', async () => {
  tables.nl = () => new Promise((done) => setTimeout(done, 20, { fee: 'Kosten' }));
  tables.zhCN = async () => ({ fee: '费用' });
  await Promise.all([changeLanguage('nl'), changeLanguage('zhCN')]);
  expect(translate('fee')).toBe('费用');

  tables.nl = () => Promise.reject(new Error('offline'));
  await expect(changeLanguage('nl')).rejects.toThrow('offline');
  await expect(changeLanguage('constructor')).rejects.toThrow('No texts');
  expect(translate('fee')).toBe('费用');
});

test('only existing keys and placeholders compile', () => {
  // @ts-expect-error the key is misspelt
  expect(translate('buttons.sned')).toBe('buttons.sned');
  // @ts-expect-error the account's name is missing
  translate('errors.accountNotFound');
  // @ts-expect-error the placeholder's name is misspelt
  translate('errors.accountNotFound', { actr: 'alice' });
});
