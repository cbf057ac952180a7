/*
 * Calls the wallet's services for accounts, logins, withdrawals, deposits, rates and swaps through
 * one client that all tests share, and checks both its results and its errors. Where a service
 * wants proof from alice, `sign` has the client sign an action without broadcasting it, and the
 * signed body goes to the service instead of a node. The sandbox is reset before each test; within
 * a test, steps such as requesting a code, reading it from the outbox and sending it back depend
 * on their order.
 */
import { generateAuthParser } from '@libs/bridge/schemas';
import { setChainSettings } from '@libs/chain-constants/chainSettings';
import { beforeEach, expect, it } from 'vitest';
import { type Fault, SandboxControl } from '../../sandbox/control';
import { seeds } from '../../sandbox/seeds';
import type { Mail } from '../../sandbox/services/identity/outbox';
import { FullApiClass } from './full/fullApiClass';
import { MemorySigner } from './memorySigner';
import type { SignedBody } from './walletServices';

const settings = globalThis.walletPage?.settings as WalletSettings;
setChainSettings(settings);
const control = new SandboxControl(new URL(settings.explorerApi).origin);
const client = new FullApiClass('norvix');
client.api.signatureProvider = new MemorySigner([seeds.alice.privateKey]);

const signer = { actor: 'alice', permission: 'active' };

/** Returns an action that alice has signed without broadcasting it. */
async function sign(account: string, name: string, data: object): Promise<SignedBody> {
  // The copy turns the loose type `object` into one that an action's `data` accepts.
  const action = { account, name, authorization: [signer], data: { ...data } };
  const options = { blocksBehind: 300, broadcast: false };
  const signed = await client.api.transact({ actions: [action] }, options);
  // Narrows the result to its signed form, the one that has the header which services receive as
  // `transaction`.
  if (!('transactionHeader' in signed)) throw new Error('The transaction was broadcast');
  return { signatures: signed.signatures, transaction: { ...signed.transactionHeader }, signer };
}

/**
 * A function and not a constant, so that each use signs again and gets a header with a current
 * expiration, although the time within the data is fixed.
 */
const proof = () =>
  sign('norvix.wrap', 'generateauth', { time: '2026-01-01T00:00:00.000', norvixAccount: 'alice' });

beforeEach(() => control.reset());

it('returns the list of services of its own network, or undefined if there is none', async () => {
  const { nodes } = settings.norvix['norvix-test'];
  // A second client for another network must find that network's nodes, which shows that the list
  // is chosen by the client's own chain.
  expect(await new FullApiClass('norvix-test').getChainInfo()).toMatchObject({
    rpcEndpoints: nodes,
  });
  expect(await client.getChainInfo()).toMatchObject({ rpcEndpoints: settings.norvix.norvix.nodes });
  // A missing document is an ordinary answer here and gives undefined, not an error.
  await control.fault('documents', { status: 404 });
  expect(await client.getChainInfo()).toBeUndefined();
});

it('creates an account with the code from the e-mail, and reports a refusal', async () => {
  const { publicKey } = seeds.stranger;
  const body = {
    email: 'sam@mail.example',
    name: 'Sam',
    chainAccount: 'samsmith',
    ownerPublicKey: publicKey,
    activePublicKey: publicKey,
  };
  // The refusal is part of the procedure: this first attempt has no code and makes the service
  // send one by e-mail.
  await expect(client.createAccount(body)).rejects.toMatchObject({
    json: { error: 'mfa_required' },
  });
  const [mail] = await control.run<Mail[]>('identity.mails');
  // Repeats the same body with the code added. If no mail had arrived, the code would be undefined
  // and the request would be refused like the first.
  const response = await client.createAccount({ ...body, verificationCode: mail?.code });
  expect(response.user.chainAccount).toBe('samsmith');
  // The empty object accepts any second permission, but the lengths must match, so the account has
  // exactly two. The key is compared for the first one.
  expect(await client.getAccount('samsmith')).toMatchObject({
    permissions: [{ required_auth: { keys: [{ key: publicKey }] } }, {}],
  });
});

it('logs in with a signature and accepts the terms with the token', async () => {
  // Takes away alice's address and her consent, so that the login has to ask for what is missing
  // and the terms start out as not accepted.
  await control.run('identity.change', 'norvix', 'alice', { email: null, termsOfService: false });
  const body = await proof();
  // The parsed body equals the signed one, so the bridge's schema accepts it and drops or changes
  // no member.
  expect(generateAuthParser.parse(body)).toEqual(body);
  await expect(client.loginAccountV3(body)).rejects.toThrow('Email required');
  const email = 'alice@mail.example';
  // The same proof serves for all three attempts. With an address but no code, the service sends a
  // mail, from which the next step takes the code.
  await expect(client.loginAccountV3({ ...body, email })).rejects.toThrow(
    'Verification code required',
  );
  const [mail] = await control.run<Mail[]>('identity.mails');
  const { token } = await client.loginAccountV3({ ...body, email, verificationCode: mail?.code });

  // Asks the service anew on each call, so the second answer shows that the consent was stored and
  // not merely acknowledged.
  const accepted = async () =>
    (await client.isTermsOfServiceAccepted({ account: 'alice' })).termsOfService;
  expect(await accepted()).toBe(false);
  await client.acceptTermsOfService({ token });
  expect(await accepted()).toBe(true);
});

it('withdraws a signed amount for the quoted fee, and creates a deposit address', async () => {
  // The quote comes first because both its parts are needed later: the fee is signed within the
  // memo, as in "USDC:erc20:<address>:<fee>", and the id travels beside the signed body.
  const fee = await client.getWithdrawalFee({ currency: 'USDC', network: 'erc20' });
  const address = '0x00000000000000000000000000000000000000b0';
  const body = await sign('xtokens', 'transfer', {
    from: 'alice',
    to: 'norvix.wrap',
    quantity: '105.000000 XUSDC',
    memo: `USDC:erc20:${address}:${fee?.estimatedFee}`,
  });
  const withdrawal = { ...body, quoteId: fee?.quoteId ?? '' };
  expect(await client.withdrawTavro(withdrawal)).toMatchObject({ success: true });
  expect(await client.withdrawalHistoryTavro('alice')).toMatchObject({
    swaps: [{ currency: 'USDC' }],
  });
  // Just the quote's id differs from the withdrawal that went through, so the complaint about the
  // fee can come from nothing else.
  await expect(client.withdrawTavro({ ...withdrawal, quoteId: 'none' })).rejects.toThrow('fee');

  const deposit = { ...(await proof()), coin: 'USDC', wallet: 'USDC-XLM' };
  expect((await client.generateAddress(deposit)).address).toContain('?memo=');
  await expect(client.generateAddress({ ...deposit, coin: 'NONE' })).rejects.toThrow('NONE');
});

/**
 * The warning for an outcome that is not known. Someone who reads a plain failure instead might
 * send the money twice.
 */
const unconfirmed = /may still go through/;

// An error status is not enough to call a withdrawal refused: after 408, 409, 429 or 504 it may
// still be carried out. A status of success is not enough to call it sent either, as the empty
// response shows. The anchored pattern demands the service's own words without the warning.
it.each<[string, Fault, message: RegExp]>([
  ['a web page instead of a response', { body: '<html></html>' }, unconfirmed],
  ['an empty response', { body: '{}' }, unconfirmed],
  ['a truncated response', { truncate: true }, unconfirmed],
  ['a server failure', { status: 504, body: '{"message":"Request timed out"}' }, unconfirmed],
  ['a timeout of the server', { status: 408, body: '{"message":"Request Timeout"}' }, unconfirmed],
  ['"Busy"', { busy: true, status: 429 }, unconfirmed],
  ['a conflict with itself', { status: 409, body: '{"message":"In progress"}' }, unconfirmed],
  ['a refusal', { status: 400, body: '{"message":"No"}' }, /^No$/],
  [
    'a refusal with the HTTP status of a success',
    { body: '{"success":false,"message":"No"}' },
    /^No$/,
  ],
])('does not report a withdrawal as sent after %s', async (_, fault, message) => {
  await control.fault('explorer-api/norvix-wrap-public2', fault);
  // The proof is no transfer and the quote's id is empty, which does not matter here, since the
  // test is about how the client reads the response.
  await expect(client.withdrawTavro({ ...(await proof()), quoteId: '' })).rejects.toThrow(message);
});

it('after a failure returns no fee and allows no feature, and throws for other requests', async () => {
  // This is not a valid quote: some fields are missing, and the fee is not a string.
  await control.fault('norvix/identity/*', { body: '{"quoteId":"q","estimatedFee":1}' });
  // A malformed quote counts as no quote, so a caller does not calculate with a fee of the wrong
  // type.
  expect(await client.getWithdrawalFee({ currency: 'USDC', network: 'erc20' })).toBeUndefined();
  await expect(client.getTokenPrices()).rejects.toThrow('Could not fetch exchange rates');
  await control.fault('norvix/identity/*', { status: 500, body: 'down' });
  // These are strings, and "FALSE" is truthy, so a caller has to compare the text. A failure
  // closes every feature instead of leaving it open.
  const none = { fiat: 'FALSE', bridge: 'FALSE', swap: 'FALSE', brim: 'FALSE' };
  expect(await client.getAvailableFeatures('alice')).toEqual(none);
  // The body "down" is not JSON, so the error carries a fixed text in place of the parsed
  // response.
  await expect(client.currentLocation()).rejects.toMatchObject({ json: 'Error' });
  // An account's name becomes part of the path, and `pathPart` throws for "..", which a browser
  // would resolve to the folder above.
  await expect(client.isTermsOfServiceAccepted({ account: '..' })).rejects.toThrow('".."');
});

it('reads rates, location and features', async () => {
  // Set before the request, so that the answer must come from the service and not from a default.
  await control.run('identity.setLocation', { country_code: 'US', region_code: 'NY' });
  expect(await client.currentLocation()).toEqual({ country_code: 'US', region_code: 'NY' });
  expect(await client.getAvailableFeatures('alice')).toMatchObject({ bridge: 'TRUE' });
  expect((await client.getTokenPrices())[0]).toHaveProperty('rates');
});

it('logs in the older way, reads quotes and orders of swaps, and asks to delete a deposit address', async () => {
  expect(await client.loginAccount(await proof())).toEqual({ token: expect.any(String) });
  const swap = { baseSymbol: 'XUSDC', baseAmount: 2.5, quoteSymbol: 'USDC' };
  // The quantity returned equals the 2.5 that was offered, in the token named by `quoteSymbol`.
  expect(await client.otcQuote(swap)).toEqual({ success: true, token: 'USDC', qty: 2.5 });
  // The slash has to be encoded for the id to stay one segment of the path. An unknown order is
  // returned as a message and does not reject.
  expect(await client.otcOrder('a/b')).toMatchObject({ errormsg: 'Order not found' });

  // The sandbox's bridge never deletes its addresses.
  await expect(client.deleteAddress(await proof())).rejects.toMatchObject({ status: 404 });
  // As the call ends in an error, the newest entry in the sandbox's log is what shows that the
  // right request was sent.
  expect((await control.requests()).at(-1)).toMatchObject({
    method: 'POST',
    path: expect.stringMatching(/\/address\/delete$/),
  });
});
