import { afterEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { tables } from '@/translations/languages';
import { changeLanguage, translate } from '@/translations/translate';
import { LanguageService } from './languageService';
import { SettingsManager } from './settingsManager';
import { SettingsStorage } from './settingsStorage';

const saved = () => AsyncWrapperStorage.getItem('appSettings');

async function start(item?: string) {
  if (item) await AsyncWrapperStorage.setItem('appSettings', item);
  const storage = new SettingsStorage();
  await storage.loadSettings();
  return { storage, manager: new SettingsManager(storage) };
}

afterEach(() => vi.restoreAllMocks());

test.each([
  ['nothing', undefined, true],
  ['a broken item', '{"currentCurrency":', true],
  ['no record', 'null', true],
  ['test networks turned off', '{"isTestNetworksEnabled":false}', false],
])('a start with %s saved ends with every default', async (_, item, isTestNetworksEnabled) => {
  const { manager } = await start(item);
  await manager.initialize();
  expect(await saved()).toBe(
    JSON.stringify({ isTestNetworksEnabled, currentCurrency: 'USD', currentLanguage: 'en' }),
  );
});

test('a value can be read at once, is saved last, and outlives a failed save', async () => {
  const { manager } = await start();
  const saves = [manager.setNVXDerivationActive(true), manager.setNVXDerivationActive(false)];
  expect(manager.isNVXDerivationActive).toBe(false);
  await Promise.all(saves);
  expect((await start()).manager.isNVXDerivationActive).toBe(false);

  const error = vi.spyOn(debug, 'error');
  vi.spyOn(AsyncWrapperStorage, 'setItem').mockRejectedValue(new Error('full'));
  await manager.setCurrency('EUR');
  expect(manager.currency).toBe('EUR');
  expect(error).toHaveBeenCalledWith('Error saving settings:', new Error('full'));
});

test('the next start speaks the language chosen last; one that cannot be shown is not remembered', async () => {
  const { nl } = tables;
  tables.nl = async () => ({ fee: 'Kosten' });
  const error = vi.spyOn(debug, 'error');
  const { storage } = await start();
  const service = await LanguageService.create(storage);
  await service.setLanguage('nl');
  await service.setLanguage('tlh');
  expect(error.mock.calls).toEqual([['Language switch error:', expect.any(Error)]]);

  await changeLanguage('en');
  const next = await LanguageService.create((await start()).storage);
  expect([next.getCurrentLanguage(), translate('fee')]).toEqual(['nl', 'Kosten']);
  await changeLanguage('en');
  tables.nl = nl;
});
