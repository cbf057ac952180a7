import { KeyType, PublicKey } from '@wharfkit/antelope';
import { seeds } from '../sandbox/seeds';
import { logInBeforeStart } from './logInBeforeStart';
import { expect, test } from './wallet';

test.use({ target: 'web' });

test('a passkey opens the wallet', async ({ page, sandbox, look }) => {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('WebAuthn.enable');
  await devTools.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasResidentKey: true,
      hasUserVerification: true,
      isUserVerified: true,
    },
  });
  await logInBeforeStart(page);
  await page.goto('/');
  // The browser creates a passkey, whose public key the chain then adds to alice's account.
  const made = await page.evaluate(async () => {
    const credential = (await navigator.credentials.create({
      publicKey: {
        challenge: new Uint8Array(32),
        rp: { name: 'Tolvane' },
        user: { id: new Uint8Array(8), name: 'alice', displayName: 'Alice' },
        pubKeyCredParams: [{ type: 'public-key', alg: -7 }],
      },
    })) as PublicKeyCredential;
    const response = credential.response as AuthenticatorAttestationResponse;
    const key = response.getPublicKey() ?? new ArrayBuffer(0);
    // The key ends with its point on the curve: the byte 4, x and y.
    return { id: credential.id, point: [...new Uint8Array(key)].slice(-65) };
  });

  const x = made.point.slice(1, 33);
  const compressedPoint = Uint8Array.of((made.point.at(-1) ?? 0) % 2 === 0 ? 2 : 3, ...x);
  const site = new TextEncoder().encode('localhost');
  // The chain encodes a passkey as its point, the required user presence (1) and its site.
  const compressed = Uint8Array.of(...compressedPoint, 1, site.length, ...site);
  const laptopKey = String(PublicKey.from({ type: KeyType.WA, compressed }));
  const executeAsAlice = (contract: string, action: string, data: object) =>
    sandbox.run('norvix.execute', 'norvix', contract, action, data, 'alice');
  await executeAsAlice('webauthn', 'createcred', {
    account: 'alice',
    key_name: 'Laptop',
    credential_id: made.id,
    key: {
      key: ['ecc_public_key', Buffer.from(compressedPoint).toString('hex')],
      user_presence: 1,
      rpid: 'localhost',
    },
  });
  const keys = [seeds.alice.publicKey, laptopKey].map((key) => ({ key, weight: 1 }));
  const auth = { threshold: 1, keys, accounts: [], waits: [] };
  const change = { account: 'alice', permission: 'active', parent: 'owner', auth };
  await executeAsAlice('eosio', 'updateauth', change);

  await page.reload();
  await expect(page.getByText('Or use a key of this device')).toBeVisible();
  await look('keys of devices');
  await page.getByRole('button', { name: /Laptop/ }).click();
  await expect(page.getByRole('tab', { name: 'Wallet', selected: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Devices' }).click();
  await expect(page.getByRole('button', { name: /Laptop/ })).toHaveAttribute(
    'aria-current',
    'true',
  );
});
