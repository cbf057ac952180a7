import { expect, test, vi } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { phones, startPhone } from './phone';

const CAMERA = 'ViewManagerAdapter_ExpoCamera';
const longWait = { timeout: 30_000 };

interface Dialogs {
  choose(button: string): void;
}

test.each(phones)('%s: a QR code is scanned after the user has allowed the camera', async (os) => {
  const phone = await startPhone(os);
  const dialogs = phone.fake<Dialogs>('dialogs');
  await phone.logIn(seeds.alice.phrase);
  await phone.press('ActionsButtons-Send');
  await phone.press('NVX');

  phone.expectError(/A dialog has opened: Camera permission is denied/);
  await phone.press('AddRecipient-ScannerButton');
  await vi.waitFor(() => dialogs.choose('Open settings'), longWait);
  await expect.poll(() => phone.fake<{ opened: string[] }>('links').opened).toEqual(['settings']);

  phone.fake<{ unblock(): void }>('camera').unblock();
  await phone.press('AddRecipient-ScannerButton');
  expect(await phone.props(CAMERA)).toMatchObject({
    barcodeScannerSettings: { barcodeTypes: ['qr'] },
  });
  await phone.fire(CAMERA, 'topBarcodeScanned', { type: 'qr', data: 'nora' });
  await phone.shows('SelectAmount-ContinueButton', 'Continue');
});

test('android: a window that is laid out late leaves room for the bars of the system', async () => {
  const phone = await startPhone('android');
  await phone.logIn(seeds.alice.phrase);
  await phone.restart();
  expect(await phone.props('PinCode-Wrapper')).toMatchObject({ paddingTop: 47, paddingBottom: 34 });
});

test.each(phones)('%s: when the app cannot start, the button Close ends it', async (os) => {
  const phone = await startPhone(os);
  phone.expectError(/dogecoin is not supported/);
  phone.fake<{ disk: Map<string, string> }>('storage').disk.set('storage/chainName', 'dogecoin');
  await phone.restart();
  await vi.waitFor(() => phone.fake<Dialogs>('dialogs').choose('Close'), longWait);
  expect(phone.fake<{ hasExited(): boolean }>('device').hasExited()).toBe(true);
});

test.each(phones)('%s: no service can leave cookies or old responses on the phone', async (os) => {
  const phone = await startPhone(os);
  await phone.waitFor('StartScreen-Import_Button');
  const { requests } = phone.fake<{ requests: RequestInit[] }>('fetch');
  expect(requests.length).toBeGreaterThan(0);
  for (const { credentials, headers } of requests) {
    expect(credentials).toBe('omit');
    expect(headers).toContainEqual(['cache-control', 'no-cache']);
  }
});
