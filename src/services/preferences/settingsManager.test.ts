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
  ['nothing is saved', undefined, true],
  ['the saved JSON is invalid', '{"currentCurrency":', true],
  ['the saved value is null', 'null', true],
  ['only a choice about test networks is saved', '{"isTestNetworksEnabled":false}', false],
])('sets the missing defaults if %s', async (_, item, isTestNetworksEnabled) => {
  const { manager } = await start(item);
  await manager.initialize();
  expect(await saved()).toBe(
    JSON.stringify({ isTestNetworksEnabled, currentCurrency: 'USD', currentLanguage: 'en' }),
  );
});

test('settings that cannot be read are not replaced by the defaults', async () => {
  const item = '{"isNVXDerivationActive":false}';
  vi.spyOn(AsyncWrapperStorage, 'getItem').mockRejectedValueOnce(new Error('database is locked'));
  const starting = start(item).then(({ manager }) => manager.initialize());
  await expect(starting).rejects.toThrow('database is locked');
  expect(await saved()).toBe(item);
});

test('a new value can be read at once, even if it cannot be saved, and the last one is saved', async () => {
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

test('the next start uses the last chosen language, but not one that could not be loaded', async () => {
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
