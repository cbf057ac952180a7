/*
 * Calls the sandbox's services over HTTP and checks that they agree on one simulated world.
 * `request` sends JSON, `sign` builds signed transactions that are not broadcast, and `prove` uses
 * it for the proof of an account that logins and deposit addresses need. The control object
 * prepares or reads the state behind the services. That state is shared, so it is reset after each
 * test.
 */
import { APIClient, PrivateKey, Serializer, Transaction } from '@wharfkit/antelope';
import { afterEach, expect, test } from 'vitest';
import { SandboxControl } from '../control';
import { seeds } from '../seeds';
import type { BridgeRecords } from './bridge/records';
import type { Mail } from './identity/outbox';

const settings = globalThis.walletPage?.settings as WalletSettings;
const { nodes, identity, lightApi } = settings.norvix.norvix;
const [hyperion = ''] = settings.norvix.norvix.hyperion;
const wrapServer = `${settings.explorerApi}/norvix-wrap-public2`;
const control = new SandboxControl(new URL(identity).origin);
const { chain } = new APIClient({ url: nodes[0] as string, fetch }).v1;

// This also runs after a failed test, so its payments and changed users do not reach the next one.
afterEach(() => control.reset());

/**
 * Returns the status instead of throwing, so that tests can examine refusals. Without a body,
 * JSON.stringify gives undefined and fetch sends none. The caller's headers come last and can
 * replace the content type.
 */
async function request(url: string, method = 'GET', body?: unknown, headers = {}) {
  const response = await fetch(url, {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });
  return { status: response.status, json: await response.json() };
}

/** Signs an action without broadcasting it, as wallets do to prove who they are. */
async function sign(actor: string, key: string, account: string, name: string, data: object) {
  const info = await chain.get_info();
  const { abi } = await chain.get_abi(account);
  const permission = { actor, permission: 'active' };
  const action = { account, name, authorization: [permission], data };
  // The header refers to a recent block and expires 300 seconds after the head block's time. The
  // ABI is needed to encode the plain action data as bytes.
  const transaction = Transaction.from(
    { ...info.getTransactionHeader(300), actions: [action] },
    abi,
  );
  // The digest includes the chain ID, so the signature does not hold on another chain.
  const digest = transaction.signingDigest(info.chain_id);
  // Objectifying turns the action data into hexadecimal. The plain actions replace it, so that the
  // receiver can read the fields.
  return {
    signatures: [String(PrivateKey.from(key).signDigest(digest))],
    transaction: { ...Serializer.objectify(transaction), actions: [action] },
    signer: permission,
  };
}

/**
 * The key is separate from the actor, so that a test can sign for one account with the key of
 * another.
 */
const prove = (actor: string, key: string) =>
  sign(actor, key, 'norvix.wrap', 'generateauth', {
    time: '2026-01-01T00:00:00.000',
    norvixAccount: actor,
  });

test('the node, the light API and the indexer report a payment at once', async () => {
  // nora must own nothing before this, because the checks below expect a balance of exactly this
  // payment. Each service formats it differently: "12.5000 NVX", "12.5000" with decimals "4", and
  // the number 12.5.
  await control.run('norvix.transfer', 'norvix', 'bruno', 'nora', '12.5000 NVX', 'Hello');

  expect((await chain.get_currency_balance('eosio.token', 'nora')).map(String)).toEqual([
    '12.5000 NVX',
  ]);
  const light = await request(`${lightApi}/api/balances/norvix/nora`);
  expect(light.json.balances).toEqual([
    { contract: 'eosio.token', currency: 'NVX', amount: '12.5000', decimals: '4' },
  ]);
  const held = await request(`${hyperion}/v2/state/get_tokens?account=nora`);
  expect(held.json.tokens).toEqual([
    { contract: 'eosio.token', symbol: 'NVX', amount: 12.5, precision: 4 },
  ]);
  const filter = 'act.account=eosio.token&act.name=transfer&transfer.symbol=NVX&limit=20';
  const history = await request(`${hyperion}/v2/history/get_actions?account=nora&${filter}`);
  expect(history.json.actions).toMatchObject([
    { act: { data: { from: 'bruno', to: 'nora', amount: 12.5, symbol: 'NVX', memo: 'Hello' } } },
  ]);
  // The payment was in NVX, so a filter for another symbol must give an empty list. An ignored
  // filter would show up here.
  const other = await request(
    `${hyperion}/v2/history/get_actions?account=nora&transfer.symbol=XBTC`,
  );
  expect(other.json.actions).toEqual([]);
});

test('a login needs the signature of the account’s own key, and its token lets the user accept the terms', async () => {
  const url = `${identity}/v3/users/login`;
  const alice = await prove('alice', seeds.alice.privateKey);
  // Three proofs that must fail: this one has the wrong key, the next is changed after signing,
  // and the last is signed correctly but contains a payment instead of generateauth.
  const forged = await prove('alice', seeds.bruno.privateKey);
  // The deep copy keeps `alice` unchanged, since the successful login below still needs it.
  const altered = structuredClone(alice);
  Object.assign(altered.transaction.actions[0]?.data as object, { norvixAccount: 'bruno' });
  const payment = await sign('alice', seeds.alice.privateKey, 'eosio.token', 'transfer', {
    from: 'alice',
    to: 'bruno',
    quantity: '1.0000 NVX',
    memo: '',
  });
  for (const proof of [forged, altered, payment]) {
    const { status, json } = await request(url, 'POST', proof);
    expect([status >= 400, json.token]).toEqual([true, undefined]);
  }

  // Withdraws the acceptance first, so that the request below has something to change.
  await control.run('identity.change', 'norvix', 'alice', { termsOfService: false });
  const { json } = await request(url, 'POST', alice);
  const terms = { termsOfService: true, privacyPolicy: true };
  const accept = (token: string) =>
    request(`${identity}/v1/users/me/legal-doc-status`, 'PATCH', terms, {
      Authorization: `Bearer ${token}`,
    });
  expect((await accept('guess')).status).toBe(401);
  expect(await accept(json.token)).toEqual({ status: 200, json: terms });
});

test('a user without an email address must enter one, and then the code that was mailed there', async () => {
  await control.run('identity.change', 'norvix', 'alice', { email: null });
  const proof = await prove('alice', seeds.alice.privateKey);
  // All steps send the same proof and depend on their order, as the service remembers how far the
  // user has come.
  const logIn = async (more: object) =>
    (await request(`${identity}/v3/users/login`, 'POST', { ...proof, ...more })).json;

  const email = 'alice@home.example';
  expect(await logIn({})).toMatchObject({ message: 'Email required' });
  expect(await logIn({ email })).toMatchObject({ message: 'Verification code required' });
  // The login with an address but no code, just above, has caused this mail.
  const [mail] = await control.run<Mail[]>('identity.mails');
  expect(await logIn({ email, verificationCode: '000000' })).toMatchObject({
    error: 'invalid_verification_code',
  });
  // The mailed code must still work after the wrong attempt.
  const { token } = await logIn({ email, verificationCode: mail?.code });
  expect(token).toBeTruthy();
});

test('the bridge checks a withdrawal, broadcasts it and pays out the amount without the fee', async () => {
  const quote = await request(`${identity}/v1/swaps/calculate-estimated-fee`, 'POST', {
    currency: 'USDC',
    network: 'erc20',
  });
  const { quoteId, estimatedFee } = quote.json;
  const address = '0x00000000000000000000000000000000000000b0';
  // The memo joins coin, network, address and fee with colons. Both attempts use the same quote,
  // so a refusal must not use it up.
  const withdraw = async (fee: string) => {
    const memo = `USDC:erc20:${address}:${fee}`;
    const data = { from: 'bruno', to: 'norvix.wrap', quantity: '105.000000 XUSDC', memo };
    const proof = await sign('bruno', seeds.bruno.privateKey, 'xtokens', 'transfer', data);
    return request(`${wrapServer}/withdraw`, 'POST', { ...proof, quoteId });
  };
  const balance = () => control.run('norvix.balance', 'norvix', 'bruno', 'XUSDC');

  const before = await balance();
  expect(await withdraw('0')).toMatchObject({
    json: { error: 'The fee differs from the quoted one' },
  });
  // A refused withdrawal must not be broadcast, so the balance stays the same.
  expect(await balance()).toBe(before);

  expect(await withdraw(estimatedFee)).toMatchObject({ status: 200, json: { success: true } });
  expect(parseFloat(String(before)) - parseFloat(String(await balance()))).toBeCloseTo(105);
  // 105 XUSDC left the account and 100 USDC are paid out, which makes the quoted fee 5.
  expect(
    await control.run<BridgeRecords['withdrawals']>('bridge.withdrawals', 'norvix'),
  ).toMatchObject([{ account: 'bruno', coin: 'USDC', amount: '100.000000', address }]);
});

test('a proof can be reused for all deposit addresses, and a user keeps one address for each chain', async () => {
  const proof = await prove('bruno', seeds.bruno.privateKey);
  const generate = async (coin: string, wallet: string) =>
    (await request(`${wrapServer}/address/generate`, 'POST', { ...proof, coin, wallet })).json;
  const { address } = await generate('ETH', 'ETH');
  expect(address).toMatch(/^0x[0-9a-f]{40}$/);

  // A week is far beyond the 300 seconds after which the signed transaction expires, yet the proof
  // must still be accepted.
  await control.advance(7 * 86_400_000);
  // USDC shares the address of ETH here, because the address belongs to the chain and not to the
  // coin.
  expect(await generate('USDC', 'USDC')).toMatchObject({ address, coin: 'USDC' });
  // On Stellar, the memo after the address is a number.
  expect((await generate('USDC', 'USDC-XLM')).address).toMatch(/^G\w+\?memo=\d+$/);
  const { rows } = await chain.get_table_rows({
    code: 'norvix.wrap',
    scope: 'norvix.wrap',
    table: 'addresses2',
    limit: 100,
  });
  const ownRows = rows.filter(({ account }) => String(account) === 'bruno');
  // Three requests have left two rows, one for each chain.
  expect(ownRows.map((row) => row.chain)).toEqual(['Ethereum', 'Stellar']);
});

/** Returns every URL in the settings. */
function urlsIn(value: unknown): string[] {
  if (typeof value === 'string') return value.startsWith('http') ? [value] : [];
  // Object.values also gives the elements of arrays. The null check is needed because typeof null
  // is "object".
  return typeof value === 'object' && value !== null ? Object.values(value).flatMap(urlsIn) : [];
}

test('a service responds at every URL in the settings', async () => {
  // Requests to these URLs would start EVM nodes, which takes seconds.
  const startsNode = /\/(tavro|tavro-test|evm|evm-explorer)\//;
  const urls = [...new Set(urlsIn(settings))].filter((url) => !startsNode.test(url));
  const missing = await Promise.all(
    urls.map(async (url) => {
      const response = await fetch(url);
      // A status such as 404 counts as an answer, since a bare GET lacks the parameters that many
      // endpoints need.
      const isServed = response.status < 500 && !(await response.text()).includes('No service');
      return isServed ? [] : [url];
    }),
  );
  // Guards against a search that finds few URLs and so has nothing to report.
  expect(urls.length).toBeGreaterThan(100);
  expect(missing.flat()).toEqual([]);
});
