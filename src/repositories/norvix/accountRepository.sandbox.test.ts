import { forgetFailedNodes } from '@libs/chain-api/failedNodes';
import { MemorySigner } from '@libs/chain-api/memorySigner';
import { beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { MAX_PUBLIC_NAME_LENGTH } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import type { Mail } from '../../../sandbox/services/identity/outbox';
import type { AccountRepository } from './accountRepository';
import { ownAction } from './ownAction';
import { RepositoriesNorvix } from './repositoriesNorvix';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const auth = { actor: 'alice', permission: 'active' };
const { publicKey, privateKey, phrase } = seeds.alice;
let account: AccountRepository;

beforeAll(async () => {
  await appService.initialize();
  const set = await RepositoriesNorvix.initialize();
  set.transaction.initSignatureProvider(new MemorySigner([privateKey]));
  ({ account } = set);
});
beforeEach(() => control.reset());

/** The ways in which a service can fail. */
const failures = [
  ['an error', { status: 500, body: '{"error":"down","message":"We are down"}' }],
  ['a web page instead of a response', { body: '<html></html>', contentType: 'text/html' }],
  ['a truncated response', { truncate: true }],
] as const;

test('reads accounts, their keys and their profiles', async () => {
  expect(await account.getAuthInfo('alice')).toMatchObject({
    permissions: [
      { perm_name: 'active', required_auth: { keys: [{ key: publicKey }] } },
      { perm_name: 'owner' },
    ],
  });
  expect(await account.getAuthInfo('nobody')).toBeNull();
  expect(await account.getKeyAccounts(publicKey)).toEqual(['alice']);
  expect(await account.getKeyAccounts('PUB_K1_')).toBeNull();
  expect(await account.getAccountsByAuthorizers([publicKey])).toMatchObject([
    { account_name: 'alice', permission_name: 'owner', authorizing_key: expect.any(String) },
    { account_name: 'alice', permission_name: 'active' },
  ]);
  expect(await account.getAccountInfo('alice')).toMatchObject({ name: 'Alice Meadows' });
  expect(await account.getAccountInfo('quietbuyer')).toBeUndefined();
  expect((await account.searchAccounts('al')).slice(0, 2).map(({ acc }) => acc)).toEqual([
    'alan',
    'albert',
  ]);
  expect(await account.searchAccounts('zzz')).toEqual([]);
  expect(await account.isAccountVerified('alice')).toBe(true);
  expect(await account.isAccountVerified('bruno')).toBe(false);
  expect(await account.getKYCAvailableFeatures('alice')).toMatchObject({ bridge: 'TRUE' });
});

test('the name of a profile cannot contain line breaks or reverse the text around it', async () => {
  const profile = { acc: 'alan', name: `\u202e${'\n'.repeat(40)}nalA` };
  await control.run('norvix.execute', 'norvix', 'eosio.norvix', 'setusername', profile, 'alan');
  const shown = { name: '\ufffd nalA' };
  expect(await account.getAccountInfo('alan')).toMatchObject(shown);
  expect(await account.searchAccounts('alan')).toMatchObject({ 0: shown });
});

test('what cannot be read in a profile is omitted, so that no single node breaks a log-in or a search', async () => {
  const unreadable = '{"acc":null,"name":"Alice","avatar":""},{"acc":"alicia","name":null},null';
  const body = `{"rows":[{"acc":"alice","name":"Alice","avatar":7},${unreadable}]}`;
  await control.fault('norvix/node*', { path: '/v1/chain/get_table_rows', body });
  const readable = { acc: 'alice', name: 'Alice', avatar: '' };
  expect(await account.getAccountInfo('alice')).toEqual(readable);
  expect(await account.searchAccounts('ali')).toEqual([readable]);
});

test('a single node cannot show the name of an account at another one to people who search for it', async () => {
  const honest = await account.searchAccounts('nor');
  expect(honest[0]).toMatchObject({ acc: 'nora', name: 'Nora Newman' });
  const body = '{"rows":[{"acc":"norahnvx","name":"Nora Newman","avatar":"","verified":1}]}';
  await control.fault('norvix/node1', { path: '/v1/chain/get_table_rows', body });
  expect(await account.searchAccounts('nor')).toEqual(honest);
});

test('returns undefined, null or an empty value if no response can be read', async () => {
  await control.fault('norvix/*', { body: '<html></html>' });
  expect(await account.getAuthInfo('alice')).toBeNull();
  expect(await account.getAccountsByAuthorizers([publicKey])).toBeUndefined();
  expect(await account.getAccountInfo('alice')).toBeUndefined();
  expect(await account.searchAccounts('al')).toEqual([]);
  expect(await account.isAccountVerified('alice')).toBe(false);
  expect(await account.getKYCAvailableFeatures('alice')).toEqual({});
});

test('changes only the given parts of a profile, and removes emoji from the name', async () => {
  const profile = () => account.getAccountInfo('alice');
  const before = await profile();
  expect(await account.updateProfile({ auth, displayName: '🎂 🎂' })).toBeUndefined();
  expect(await profile()).toEqual(before);
  await account.updateProfile({ auth, displayName: 'Alice 🎂' });
  expect(await profile()).toMatchObject({ name: 'Alice', avatar: before?.avatar });
  // The profile page shows the name that it reads, and saves it with the user's correction.
  const longName = 'A'.repeat(MAX_PUBLIC_NAME_LENGTH);
  await account.updateProfile({ auth, displayName: longName });
  expect(await profile()).toMatchObject({ name: longName });
  await account.updateProfile({ auth, displayName: 'Alice' });
  await account.updateProfile({ auth, avatar: 'data:image/png;base64,aa' });
  expect(await profile()).toMatchObject({ name: 'Alice', avatar: 'data:image/png;base64,aa' });
  const stranger = { actor: 'bruno', permission: 'active' };
  await expect(account.updateProfile({ auth: stranger, displayName: 'Me' })).rejects.toThrow();
});

describe('history', () => {
  const read = () => account.getActionsFromHyperion('alice', 'XUSDC', 'xtokens', 'transfer');
  const payments = async (reading = read()) => {
    const history = await reading;
    if ('error' in history) throw new Error(history.error);
    return history.actions;
  };

  test('contains the newest payments with one token, with all digits', async () => {
    await control.run('norvix.transfer', 'norvix', 'eosio', 'alice', '90071992.547409 XUSDC');
    const rows = await payments();
    const symbols = rows.map(({ action_trace }) => action_trace.act.data.symbol);
    expect(new Set(symbols)).toEqual(new Set(['XUSDC']));
    expect(rows[0]?.action_trace).toMatchObject({
      act: { data: { from: 'eosio', to: 'alice', amount: '90071992.547409', symbol: 'XUSDC' } },
      trx_id: expect.stringMatching(/^[\da-f]{64}$/),
      '@timestamp': expect.stringMatching(/^\d{4}-/),
    });
  });

  test("contains the account's own payments, even if a transfer to it follows in the same transaction, and many later", async () => {
    const payment = { from: 'alice', to: 'bruno', quantity: '1.0000 NVX', memo: 'own' };
    const actions = [
      ownAction(auth, 'eosio.token', 'transfer', payment),
      ownAction(auth, 'eosio.token', 'transfer', { ...payment, quantity: '0.0001 NVX', memo: '' }),
      ownAction(auth, 'eosio', 'voterclaim', { owner: 'alice' }),
    ];
    await account.transact({ actions }, auth);
    for (let i = 0; i < 18; i++) {
      await control.run('norvix.transfer', 'norvix', 'eosio', 'alice', '0.0001 NVX');
    }
    const rows = await payments(
      account.getActionsFromHyperion('alice', 'NVX', 'eosio.token', 'transfer'),
    );
    expect(rows.map(({ action_trace }) => action_trace.act.data.memo)).toContain('own');
  });

  test('omits unreadable rows and payments between other accounts, and keeps a transfer without a memo', async () => {
    const transfer = (trx_id: string, data: object) => ({
      trx_id,
      '@timestamp': '2026-01-01T00:00:00.000',
      act: { account: 'xtokens', name: 'transfer', data: { amount: 1, symbol: 'XUSDC', ...data } },
    });
    const actions = [
      transfer('strangers', { from: 'bruno', to: 'carol', memo: 'for alice' }),
      transfer('silent', { from: 'bruno', to: 'alice' }),
    ];
    const unreadable = [
      null,
      transfer('negative', { from: 'bruno', to: 'alice', amount: -1 }),
      { ...transfer('undated', { from: 'bruno', to: 'alice' }), '@timestamp': 'soon' },
    ];
    const serve = (rows: unknown[]) =>
      control.fault('norvix/hyperion*', {
        body: JSON.stringify({ actions: rows }),
        path: '/v2/history',
      });
    await serve([...unreadable, ...actions]);
    expect(await payments()).toMatchObject([{ trx_id: 'silent' }]);
    // This is an error, and not "No transactions found".
    await serve(unreadable);
    await expect(payments()).rejects.toThrow('cannot be read');
  });

  const nodeBehind = [{ head_block_num: 9, time_offset: 300_000 }, { last_indexed_block: 9 }];
  const healthOf = (parts: object[]) => ({
    path: '/v2/health',
    body: JSON.stringify({ health: parts.map((service_data) => ({ service_data })) }),
  });
  const lag = (blocksBehind: number) => ({ blocksBehind, queryTime: 1 });
  const noHealth = (status: number) => ({ path: '/v2/health', status });

  test.each<[string, (object | null)[], { from: string; isOutdated: boolean }]>([
    ['the first is minutes behind', [lag(600), null], { from: 'hyperion2', isOutdated: false }],
    ['the second is minutes behind', [null, lag(600)], { from: 'hyperion', isOutdated: false }],
    [
      'the node of the first is behind',
      [healthOf(nodeBehind), null],
      { from: 'hyperion2', isOutdated: false },
    ],
    ['the first hangs', [{ hang: true }, null], { from: 'hyperion2', isOutdated: false }],
    [
      'the first is slow once',
      [{ delay: 500, times: 1 }, { delay: 100 }],
      { from: 'hyperion2', isOutdated: false },
    ],
    ['both are behind', [lag(5000), lag(600)], { from: 'hyperion2', isOutdated: true }],
    [
      'one is down and the other behind',
      [{ status: 502 }, lag(600)],
      { from: 'hyperion2', isOutdated: true },
    ],
    [
      'both hide their state',
      [noHealth(404), noHealth(404)],
      { from: 'hyperion', isOutdated: false },
    ],
    [
      'one hides its state and the other is down',
      [noHealth(404), { status: 502 }],
      { from: 'hyperion', isOutdated: true },
    ],
    [
      'one is down and the other hides its state',
      [{ status: 502 }, noHealth(404)],
      { from: 'hyperion2', isOutdated: true },
    ],
    [
      'neither knows its state',
      [noHealth(500), noHealth(500)],
      { from: 'hyperion', isOutdated: true },
    ],
  ])(
    'comes from one indexer, if possible from one that is up to date: %s',
    async (_, states, { from, isOutdated }) => {
      forgetFailedNodes();
      for (const [i, state] of states.entries()) {
        const name = `norvix/hyperion${i ? '2' : ''}`;
        if (state && 'blocksBehind' in state) await control.run('indexer.set', name, state);
        else await control.fault(name, state);
      }
      await control.run('norvix.transfer', 'norvix', 'alice', 'bruno', '7.654321 XUSDC');
      await control.takeRequests();
      const start = Date.now();
      const history = await read();
      expect(Date.now() - start).toBeLessThan(2000);
      expect(history).toMatchObject({ isOutdated });
      const [newest] = await payments(Promise.resolve(history));
      expect(isOutdated || newest?.action_trace.act.data.amount === '7.654321').toBe(true);
      const requests = await control.takeRequests();
      const sources = requests.filter(({ path }) => path.includes('get_actions'));
      expect(sources.map(({ service }) => service)).toEqual(Array(2).fill(`norvix/${from}`));
    },
  );

  test.each([0, 30])(
    'keeps a payment that it has shown when another indexer, %s blocks behind, responds sooner',
    async (blocksBehind) => {
      const showsPayment = async () =>
        (await payments())[0]?.action_trace.act.data.amount === '7.654321';
      await control.run('indexer.set', 'norvix/hyperion2', lag(blocksBehind));
      await control.run('norvix.transfer', 'norvix', 'alice', 'bruno', '7.654321 XUSDC');
      await control.fault('norvix/hyperion2', { status: 502 });
      expect(await showsPayment()).toBe(true);
      await control.fault('norvix/hyperion2', null);
      forgetFailedNodes();
      await control.fault('norvix/hyperion', { path: '/v2/health', delay: 300 });
      expect(await showsPayment()).toBe(true);
    },
  );

  test('comes from another indexer after one has failed', async () => {
    forgetFailedNodes();
    await control.fault('norvix/hyperion2', { delay: 300, path: '/v2/health' });
    await control.fault('norvix/hyperion', { status: 500, path: '/v2/history' });
    await expect(payments()).rejects.toThrow();
    expect(await payments()).not.toHaveLength(0);
  });

  test.each(failures)('is an error response after %s', async (_, fault) => {
    await control.fault('norvix/hyperion*', fault);
    expect(await read()).toMatchObject({ error: expect.any(String) });
  });
});

describe('signing up', () => {
  const stranger = seeds.stranger.publicKey;
  const params = {
    email: 'sam@mail.example',
    name: 'Sam 🎂',
    chainAccount: 'samsmith',
    ownerPublicKey: stranger,
    activePublicKey: stranger,
  };

  test('creates the account with the code from the e-mail, and returns every refusal', async () => {
    expect(await account.createAccount({ ...params, name: '🎂' })).toEqual({
      error: 'Display name is required and must not contain invalid characters.',
    });
    const disposable = { ...params, email: 'sam@disposable.example' };
    expect(await account.createAccount(disposable)).toMatchObject({ error: 'disposable_email' });
    expect(await account.createAccount(params)).toMatchObject({ error: 'mfa_required' });
    const wrong = { ...params, verificationCode: 'x' };
    expect(await account.createAccount(wrong)).toMatchObject({
      error: 'invalid_verification_code',
    });

    const verificationCode = (await control.run<Mail[]>('identity.mails')).at(-1)?.code;
    expect(await account.createAccount({ ...params, verificationCode })).toMatchObject({
      user: { chainAccount: 'samsmith' },
    });
    expect(await account.getAccountInfo('samsmith')).toMatchObject({ name: 'Sam' });
  });

  test.each([
    ['{"error":"Enter your phrase at …"}', 'something_went_wrong'],
    ['{"error":"invalid_parameters","message":"Enter your phrase at …"}', 'invalid_parameters'],
  ])('returns no text of the service: %s', async (body, error) => {
    for (const status of [200, 400]) {
      await control.fault('norvix/identity/*', { status, body });
      expect(await account.createAccount(params)).toEqual({ error });
    }
  });

  test.each([...failures, ['an empty success', { body: '{}' }] as const])(
    'returns an error after %s',
    async (_, fault) => {
      await control.fault('norvix/identity/*', fault);
      expect(await account.createAccount(params)).toMatchObject({ error: expect.any(String) });
    },
  );
});

describe('terms of service', () => {
  test('are accepted with a log-in, which requests a missing e-mail address and its code', async () => {
    const terms = { email: null, termsOfService: false };
    await control.run('identity.change', 'norvix', 'alice', terms);
    expect(await account.isTermsOfServiceAccepted('alice')).toBe(false);

    await expect(account.getAuthToken(auth)).rejects.toThrow(/^Email required$/);
    const email = 'alice@mail.example';
    await expect(account.getAuthToken(auth, email)).rejects.toThrow(/^Verification code required$/);
    const code = (await control.run<Mail[]>('identity.mails')).at(-1)?.code;
    await account.acceptTermsOfService(await account.getAuthToken(auth, email, code));
    expect(await account.isTermsOfServiceAccepted('alice')).toBe(true);
    await expect(account.acceptTermsOfService('another token')).rejects.toThrow('Unauthorized');
  });

  test.each([
    ['{"termsOfService":true}', true],
    ['{"termsOfService":true,"privacyPolicy":false}', false],
  ])('the response %s means that they are accepted: %s', async (body, isAccepted) => {
    await control.fault('norvix/identity/v1/users', { body });
    expect(await account.isTermsOfServiceAccepted('alice')).toBe(isAccepted);
  });

  test.each(['{"privacyPolicy":true}', '<html></html>'])(
    'the response %s is refused',
    async (body) => {
      await control.fault('norvix/identity/*', { body });
      await expect(account.isTermsOfServiceAccepted('alice')).rejects.toThrow();
      await expect(account.getAuthToken(auth)).rejects.toThrow();
    },
  );
});

test('returns the key pair of a phrase or a private key', () => {
  for (const secret of [phrase, privateKey]) {
    expect(account.getPbAndPvtKeysFromKeyOrPhrase(secret)).toEqual({ publicKey, privateKey });
  }
  for (const secret of [`${phrase} more words here`, privateKey.slice(1), publicKey, '']) {
    expect(() => account.getPbAndPvtKeysFromKeyOrPhrase(secret)).toThrow(/^Invalid Key$/);
  }
});
