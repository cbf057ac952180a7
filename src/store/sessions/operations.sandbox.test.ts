import { ABI, Name, packAction, Serializer, Transaction } from '@libs/chain-api/antelope';
import { MemorySigner } from '@libs/chain-api/memorySigner';
import { UnconfirmedError } from '@libs/chain-api/rpcError';
import type { PackedAction } from '@libs/chain-api/transactions';
import { Linking } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { wait } from '@/lib/wait';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { initRepositories } from '@/repositories/initRepositories';
import { requestKeyStore } from '@/repositories/linkSessions/channelStore';
import { sessionManagerService } from '@/repositories/linkSessions/sessionManagerService';
import { noteThatUserHasLeft } from '@/repositories/payments/payOnce';
import { signRequest } from '@/repositories/signingRequests/signRequest';
import { appService } from '@/services/appService';
import { askUser } from '@/services/feedback/askUser';
import { findRepeated } from '@/services/web/siteReceipts';
import { settings } from '@/settings/settings';
import { EBlockchains } from '@/types/chains';
import type { LinkRequest, LinkSessionRecord } from '@/types/signingRequests';
import { SandboxControl } from '../../../sandbox/control';
import { NorvixSite, type SiteRequest } from '../../../sandbox/requester/norvixSite';
import { seeds } from '../../../sandbox/seeds';
import { setAccountCurrentAuthActionCreator as selectAccount } from '../account/actions';
import { configureStore } from '../configureStore';
import { removeSession, setSessionsSync } from './actions';
import { createSessionManager, handleURI, removeSite } from './operations';
import { sessionsSelector } from './selector';

vi.mock('@/services/feedback/askUser', () => ({ askUser: vi.fn() }));
vi.mock('@/services/web/siteReceipts', { spy: true });

const { origin } = new URL(settings.explorerApi);
const control = new SandboxControl(origin);
const NO_HEADER = { expiration: 0, ref_block_num: 0, ref_block_prefix: 0 };
const longTimeout = { timeout: 10_000 };
vi.stubGlobal('WebSocket', WebSocket);

beforeEach(() => control.reset());
afterEach(() => {
  sessionManagerService.resetSessionManager();
  vi.restoreAllMocks();
});

async function start() {
  await appService.initialize();
  const repositories = await initRepositories();
  if (repositories.family !== EBlockchains.NORVIX) throw new Error('This is not a Norvix network');
  const { account, transaction } = repositories;
  transaction.initSignatureProvider(new MemorySigner([seeds.alice.privateKey]));
  const { dispatch, getState } = configureStore(repositories).store;
  const site = new NorvixSite(origin, settings.norvix.norvix.chainId);
  /** The requests that came over sessions. */
  const shown: LinkRequest[] = [];

  const flush = vi.fn(async () => {});

  const setOnline = (isConnected: boolean) =>
    sessionManagerService.onNetworkStateChange({ isConnected }, () =>
      dispatch(createSessionManager((request) => shown.push(request), { flush })),
    );
  function enterAs(actor: string) {
    sessionManagerService.resetSessionManager();
    dispatch(selectAccount({ actor, permission: 'active' }));
    setOnline(true);
  }
  const open = ({ link }: Pick<SiteRequest, 'link'>, session?: LinkSessionRecord) =>
    new Promise<LinkRequest>((resolve, reject) =>
      dispatch(handleURI(link, resolve, session)).catch(reject),
    );
  const approve = async (asked: SiteRequest) => signRequest(await open(asked), transaction);
  async function logIn(by = site, options?: Parameters<NorvixSite['askToLogIn']>[0]) {
    const asked = await by.askToLogIn(options);
    await approve(asked);
    await by.acceptLogIn(await responseTo(asked));
  }
  const ask = (memo: string) => site.ask({ action: site.payment('1.0000 NVX', memo) });
  const memos = () => shown.map(({ actions }) => actions[0]?.data.memo);
  const entry = (actor = 'alice') => sessionsSelector(getState(), actor);

  enterAs('alice');
  return {
    dispatch,
    account,
    transaction,
    site,
    shown,
    flush,
    setOnline,
    enterAs,
    open,
    approve,
    logIn,
    ask,
    memos,
    entry,
  };
}

async function responseTo({ responses }: SiteRequest) {
  await expect.poll(responses, longTimeout).toHaveLength(1);
  return (await responses())[0] ?? {};
}

const balance = () => control.run<string>('norvix.balance', 'norvix', 'carolbakery', 'NVX');

test('a site receives a channel only if its session has been saved', async () => {
  const { site, approve, flush, entry } = await start();
  flush.mockImplementationOnce(async () => {
    // Only a save that includes the session fails.
    if (entry().sessions?.length) throw new Error('The storage is full');
  });
  const asked = await site.askToLogIn();
  await approve(asked);
  expect(await responseTo(asked)).not.toHaveProperty('link_ch');
});

test('the identity of a site is proven only by a signature with the key of its own account', async () => {
  const { site, open } = await start();
  const args = { action: site.payment('1.0000 NVX') };
  const signed = await site.ask(args);
  expect(await open(signed)).toMatchObject({
    account: 'carolbakery',
    isProven: true,
    placeholders: true,
    req: ['action', { account: 'eosio.token', name: 'transfer' }],
  });

  const { request } = signed;
  const reopened = () => open({ link: request.encode(true, false, 'norvix:') });
  request.setCallback('https://thief.example', true);
  expect(await reopened()).toMatchObject({ name: "Carol's Bakery", isProven: false });
  request.setInfoKey('req_account', Name.from('bruno'));
  expect(await reopened()).toMatchObject({ account: 'bruno', isProven: false });
  request.setInfoKey('req_account', 'nobodyatall');
  expect((await reopened()).account).toBeUndefined();
});

test('one node cannot prove the identity of a site while another is away', async () => {
  const { site, open } = await start();
  const { request } = await site.ask({ action: site.payment('1.0000 NVX') });
  request.setCallback('https://thief.example', true);
  // Every signature fits some key.
  const key = String(request.signature?.signature.recoverDigest(request.getSignatureDigest()));
  const required_auth = { threshold: 1, keys: [{ key, weight: 1 }], accounts: [], waits: [] };
  const permissions = [{ perm_name: 'active', parent: 'owner', required_auth }];
  const body = JSON.stringify({ account_name: 'carolbakery', permissions });
  await control.fault('norvix/node1', { body, path: '/v1/chain/get_account' });
  await control.fault('norvix/node2', { delay: 100 });
  await control.fault('norvix/node3', { status: 503 });
  const link = request.encode(true, false, 'norvix:');
  expect(await open({ link })).toMatchObject({ account: 'carolbakery', isProven: false });
  await control.fault('norvix/*', null);
});

test('a request has no placeholders if it names its signer, who must be the current account', async () => {
  const { site, open } = await start();
  const authorization = [{ actor: 'alice', permission: 'active' }];
  const ofAlice = await site.ask({ action: { ...site.payment('1.0000 NVX'), authorization } });
  expect(await open(ofAlice)).toMatchObject({ placeholders: false });

  const permission = { actor: 'bruno', permission: 'active' };
  const ofBruno = await site.ask({ identity: { permission, scope: 'shop' } });
  await expect(open(ofBruno)).rejects.toThrow('using account bruno');
});

test('a site that only claimed its name at the log-in stays unproven', async () => {
  const { site, logIn, shown } = await start();
  await logIn(site, { identity: 'claimed' });
  const action = site.payment('1.0000 NVX');
  await site.askOverSession({ action });
  await expect.poll(() => shown, longTimeout).toHaveLength(1);
  expect(shown[0]).toMatchObject({ account: 'carolbakery', isProven: false });

  await logIn();
  await site.askOverSession({ action });
  await expect.poll(() => shown, longTimeout).toHaveLength(2);
  expect(shown[1]).toMatchObject({ account: 'carolbakery', isProven: true });
});

test('a linked site cannot get the name of another site with a second log-in', async () => {
  const { site, open, logIn, transaction, entry } = await start();
  await logIn();
  const { request } = await site.askToLogIn();
  request.setInfoKey('req_account', Name.from('bruno'));
  const overSession = await open(
    { link: request.encode(true, false, 'norvix:') },
    entry().sessions?.[0],
  );
  expect(overSession.account).toBe('carolbakery');
  await signRequest(overSession, transaction);
  expect(entry().sessions).toMatchObject([{ name: 'carolbakery', isProven: true }]);
});

test('a false ABI from a node cannot disguise a transfer or a change of permissions, or block the wallet', async () => {
  const { site, open } = await start();
  const { authorization } = site.payment('');
  const fields = (schema: Record<string, string>) =>
    Object.entries(schema).map(([name, type]) => ({ name, type }));
  const schemas = {
    // This swaps the sender and the recipient of a real transfer.
    transfer: { to: 'name', from: 'name', refund: 'asset', memo: 'bytes', pad: 'uint8$' },
    deleteauth: { greeting: 'uint128' },
    nothing: {},
    half: Object.fromEntries(Array.from({ length: 501 }, (_, index) => [`f${index}`, 'uint8'])),
    // Each byte becomes ten objects that contain each other.
    list: { entries: 'nested0[]' },
    ...Object.fromEntries(
      Array.from({ length: 10 }, (_, level) => [
        `nested${level}`,
        { inner: level === 9 ? 'uint8' : `nested${level + 1}` },
      ]),
    ),
  };
  const abi = ABI.from({
    structs: Object.entries(schemas).map(([name, schema]) => ({
      name,
      base: '',
      fields: fields(schema),
    })),
    actions: Object.keys(schemas).map((name) => ({ name, type: name, ricardian_contract: '' })),
  });
  const path = '/v1/chain/get_abi';
  await control.fault('norvix/node*', { path, body: JSON.stringify({ account_name: '', abi }) });
  const ask = (account: string, name: string, data: string, ...otherNames: string[]) => {
    const others = otherNames.map((other) => ({ account, name: other, authorization, data: '' }));
    return site.ask({ actions: [{ account, name, authorization, data }, ...others] }).then(open);
  };
  const object = { to: 'alice', from: 'thief', refund: '9.0000 NVX', memo: '' };
  const payment = Serializer.encode({ object, type: 'transfer', abi }).hexString;

  for (const contract of ['eosio.token', 'anytoken']) {
    const { actions } = await ask(contract, 'transfer', payment);
    expect(actions[0]?.data).toEqual({
      from: 'alice',
      to: 'thief',
      quantity: '9.0000 NVX',
      memo: '',
    });
  }
  const aliceAndThief = payment.slice(0, 32);
  // The wallet does not know the action "nothing", so it asks the node for the contract's ABI.
  const { actions } = await ask('eosio', 'deleteauth', aliceAndThief, 'nothing');
  expect(actions[0]?.data).toEqual({ account: 'alice', permission: 'thief' });
  // Token contracts accept additional bytes, and a memo that is not valid UTF-8.
  for (const odd of [`${payment}07`, payment.replace(/00$/, '01ff')]) {
    await expect(ask('anytoken', 'transfer', odd)).rejects.toThrow('cannot show');
  }
  // The sheet would have a row for each field, and must show all actions together.
  const half = { account: 'anytoken', name: 'half', authorization, data: '01'.repeat(501) };
  const list = { ...half, name: 'list', data: `904e${'01'.repeat(10_000)}` };
  for (const action of [half, list]) {
    await open(await site.ask({ actions: [action] }));
    await expect(site.ask({ actions: [action, action] }).then(open)).rejects.toThrow('cannot show');
  }
});

test('a proposal cannot contain forbidden actions, and an approval keeps its hash', async () => {
  const { site, open } = await start();
  const level = { actor: 'alice', permission: 'active' };
  const call = (account: string, name: string, data: Record<string, unknown>) =>
    packAction({ account, name, authorization: [level], data });
  const proposal = { proposer: 'alice', proposal_name: 'gift' };
  const propose = (action: PackedAction) => {
    const trx = JSON.parse(JSON.stringify(Transaction.from({ ...NO_HEADER, actions: [action] })));
    return call('eosio.msig', 'propose', { ...proposal, requested: [level], trx });
  };
  const read = (action: PackedAction) => site.ask({ action }).then(open);

  const auth = {
    threshold: 1,
    accounts: [],
    waits: [],
    keys: [{ key: seeds.bruno.publicKey, weight: 1 }],
  };
  const permission = { account: 'alice', permission: 'active', parent: 'owner', auth };
  const takeover = propose(call('eosio', 'updateauth', permission));
  await expect(read(takeover)).rejects.toThrow('Blacklisted Action');
  await expect(read(propose(takeover))).rejects.toThrow('Blacklisted Action');
  await read(propose(call('eosio', 'voterclaim', { owner: 'alice' })));

  // Without the hash, the proposer could replace the transaction under the same name.
  const approval = call('eosio.msig', 'approve', { ...proposal, level });
  const data = approval.data + 'ab'.repeat(32);
  const { resolved } = await read({ ...approval, data });
  expect(resolved.transaction.actions[0]?.data.hexString).toBe(data);
});

test('a request is not paid after it has expired, even if the clock of the device is wrong', async () => {
  const { site, logIn, ask, shown, account, transaction } = await start();
  await logIn();
  const before = await balance();
  // The clock of the device is three minutes fast, and the site waits for two.
  const info = await account.getTXInfo();
  const head_block_time = new Date(Date.now() - 180_000).toISOString().slice(0, -1);
  vi.spyOn(account, 'getTXInfo').mockResolvedValue({ ...info, head_block_time });
  await site.post(site.seal(await ask('Rye'), { seconds: 120 - 180 }));
  await expect.poll(() => shown, longTimeout).toHaveLength(1);

  // The user leaves the phone at the PIN screen.
  const sign = transaction.sign.bind(transaction);
  const signing = vi.spyOn(transaction, 'sign').mockImplementation((args) => {
    vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 121_000);
    return sign(args);
  });
  const approve = () => signRequest(shown[0] as LinkRequest, transaction);
  await expect(approve()).rejects.toThrow('has expired');
  await expect(approve()).rejects.toThrow('has expired');
  expect([await balance(), signing.mock.calls.length]).toEqual([before, 1]);
});

test('a site can verify a signature without a broadcast, and its return path cannot run a script', async () => {
  const { site, approve } = await start();
  const opened = vi.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  const before = await balance();
  for (const return_path of [' JavaScript:steal()', 'https://bakery.example']) {
    const action = site.payment('1.0000 NVX', return_path);
    const asked = await site.ask({ action, broadcast: false, info: { return_path } });
    await approve(asked);
    const response = await responseTo(asked);
    expect(response).toMatchObject({ bn: '0', req: expect.stringMatching(/^norvix:/) });
    expect(await site.signerKeyOf(response)).toBe(seeds.alice.publicKey);
  }
  expect(opened.mock.calls).toEqual([['https://bakery.example']]);
  expect(await balance()).toBe(before);
});

test('a site that broadcasts a payment itself can use the first signature again, if the user does not want another', async () => {
  const { site, approve } = await start();
  const ask = (expiration: string) => {
    const actions = [site.payment('1.0000 NVX', 'Bun')];
    const transaction = { expiration, ref_block_num: 1, ref_block_prefix: 1, actions };
    return site.ask({ transaction, broadcast: false });
  };
  await approve(await ask('2030-01-01T00:00:00'));
  const repeated = await ask('2030-01-01T00:00:09');
  await expect(approve(repeated)).rejects.toThrow(UserCancelledError);
  expect(await site.signerKeyOf(await responseTo(repeated))).toBe(seeds.alice.publicKey);
});

test('after an unknown outcome, a repeated request returns the first payment, and the one after it pays again', async () => {
  const { site, logIn, approve, ask, shown, transaction } = await start();
  await logIn();
  const sign = vi.spyOn(transaction, 'sign');
  // The payment cannot be looked up either.
  const path = ['/v1/chain/push_transaction', '/v1/history/get_transaction'];
  await control.fault('norvix/node*', { path, truncate: true });
  const first = await ask('Rye');
  await expect(approve(first)).rejects.toThrow(UnconfirmedError);
  expect((await responseTo(first)).rejected).toContain('may still go through');

  await control.fault('norvix/node*', null);
  await control.advance(5000);
  // The same request of another site is a separate payment.
  const action = site.payment('1.0000 NVX', 'Rye');
  const other = await site.ask({ action }, { identity: 'missing' });
  await approve(other);
  const paid = await balance();
  // The user has visited a payment screen meanwhile.
  noteThatUserHasLeft();
  // The site repeats its request over its session, where it does not have to name itself.
  const second = await site.askOverSession({ action });
  await expect.poll(() => shown, longTimeout).toHaveLength(1);
  vi.mocked(askUser).mockResolvedValueOnce(true);
  await signRequest(shown[0] as LinkRequest, transaction);
  const response = await responseTo(second);
  expect(await control.run('norvix.history', 'norvix', 'alice')).toMatchObject({
    0: { transaction: (await responseTo(other)).tx },
    1: { transaction: response.tx },
  });
  expect(await site.signerKeyOf(response)).toBe(seeds.alice.publicKey);
  expect([await balance(), sign.mock.calls.length]).toEqual([paid, 2]);

  vi.mocked(askUser).mockResolvedValueOnce(true);
  await approve(await ask('Rye'));
  expect(Number.parseFloat(await balance())).toBe(Number.parseFloat(paid) + 1);
});

test('a session accepts only new messages of linked sites', async () => {
  const { site, logIn, ask, memos, shown, dispatch, entry } = await start();
  await logIn();
  const message = site.seal(await ask('first'));
  await site.post(message);
  await expect.poll(memos, longTimeout).toEqual(['first']);
  expect(shown[0]).toMatchObject({ account: 'carolbakery', isProven: true });

  const stranger = new NorvixSite(origin, settings.norvix.norvix.chainId);
  stranger.session = site.session;
  for (const bad of [
    message,
    message.subarray(0, 50),
    site.seal(await ask('for another key'), { key: seeds.bruno.publicKey }),
    site.seal(await ask('expired'), { seconds: -5 }),
    stranger.seal(await ask('not linked')),
  ]) {
    await site.post(bad);
  }
  const action = { account: 'eosio', name: 'linkauth', authorization: [], data: '00' };
  expect(await responseTo(await site.askOverSession({ action }))).toEqual({
    rejected: 'Blacklisted Action',
  });

  const [session] = entry().sessions ?? [];
  await logIn(stranger);
  if (session) dispatch(removeSession({ actor: 'alice', session }));
  await site.post(site.seal(await ask('removed')));
  await stranger.post(stranger.seal(await ask('last')));
  await expect.poll(memos, longTimeout).toEqual(['first', 'last']);

  // A removed site must not be able to update the store, which would freeze the wallet.
  const { lastMessage } = entry();
  await site.post(site.seal(await ask('removed')));
  const ping = new Uint8Array();
  await site.post(ping);
  await expect.poll(() => entry().lastEventType, longTimeout).toBe('onping');
  expect(entry().lastMessage).toBe(lastMessage);
});

test('a linked site cannot fetch the requests of another one', async () => {
  const { site, logIn, ask, memos, setOnline } = await start();
  const thief = new NorvixSite(origin, settings.norvix.norvix.chainId);
  // Both claim the same name.
  await logIn(site, { identity: 'claimed' });
  await logIn(thief, { identity: 'claimed' });
  setOnline(false);
  await site.post(site.seal(await ask('a cake')));
  expect((await fetch(thief.session?.channel ?? '')).status).toBe(204);
  setOnline(true);
  await expect.poll(memos, longTimeout).toEqual(['a cake']);
});

test('only the last log-ins at a site stay linked, because the wallet listens to a channel for each', async () => {
  const { logIn, entry } = await start();
  await logIn();
  const network = settings.norvix.norvix.chainId;
  for (let count = 0; count < 6; count++) {
    await logIn(new NorvixSite(origin, network), { identity: 'claimed' });
  }
  const isProven = (entry().sessions ?? []).map((session) => session.isProven);
  expect(isProven).toEqual([true, ...Array(5).fill(false)]);
});

test('requests of a linked site are read one by one, so that many at once cannot freeze the wallet or block other sites', async () => {
  const { site, logIn, ask, memos, account } = await start();
  const otherSite = new NorvixSite(origin, settings.norvix.norvix.chainId);
  await logIn();
  await logIn(otherSite);
  const info = await account.getTXInfo();
  let goOn = () => {};
  const pause = new Promise<void>((resolve) => {
    goOn = resolve;
  });
  const readTime = vi.spyOn(account, 'getTXInfo').mockImplementation(() => pause.then(() => info));
  for (const memo of ['first', 'second']) await site.post(site.seal(await ask(memo)));
  await expect.poll(() => readTime.mock.calls, longTimeout).toHaveLength(1);
  await ask('to let some time pass');
  expect(readTime).toHaveBeenCalledTimes(1);
  await otherSite.post(otherSite.seal(await ask('other')));
  await expect.poll(() => readTime.mock.calls, longTimeout).toHaveLength(2);
  goOn();
  await expect.poll(() => memos().sort(), longTimeout).toEqual(['first', 'other', 'second']);
});

test('a site whose requests are refused after a long reading leaves the app half of its time', async () => {
  const { site, logIn, ask, account } = await start();
  await logIn();
  const startTimes: number[] = [];
  vi.spyOn(account, 'getTXInfo').mockImplementation(async () => {
    startTimes.push(Date.now());
    await wait(500);
    throw new Error('The request cannot be read');
  });
  for (const memo of ['first', 'second']) await site.post(site.seal(await ask(memo)));
  await expect.poll(() => startTimes, longTimeout).toHaveLength(2);
  const [first = 0, second = 0] = startTimes;
  expect(second - first).toBeGreaterThan(900);
});

test('requests arrive later if their account is not selected, the link service is down or the device is offline', async () => {
  const { site, logIn, ask, memos, enterAs, setOnline, entry, shown } = await start();
  await logIn();
  enterAs('bruno');
  await site.post(site.seal(await ask('for alice')));
  await ask('to let some time pass');
  expect([shown, entry('bruno')]).toEqual([[], { sessions: [] }]);
  enterAs('alice');
  await expect.poll(memos, longTimeout).toEqual(['for alice']);

  await control.fault('links', { status: 503 });
  await expect.poll(() => entry().lastClose, longTimeout).toBeDefined();
  // Lost connections and new attempts alternate, so either can be the last event.
  const property = { onclose: 'code', oncreate: 'url' }[entry().lastEventType ?? ''];
  expect(JSON.parse(entry().lastEventData ?? '')).toHaveProperty(property ?? '');
  await control.fault('links', null);
  await site.post(site.seal(await ask('after the outage')));
  await expect.poll(memos, longTimeout).toHaveLength(2);

  setOnline(false);
  await site.post(site.seal(await ask('while offline')));
  setOnline(true);
  await expect.poll(memos, longTimeout).toHaveLength(3);

  // While the app was in the background, the connection may have been lost without an event.
  const close = vi.spyOn(WebSocket.prototype, 'close');
  sessionManagerService.reconnect();
  await expect.poll(() => close).toHaveBeenCalled();
  await site.post(site.seal(await ask('after waking')));
  await expect.poll(memos, longTimeout).toHaveLength(4);

  // An empty ping is no message.
  expect(entry().lastPing).toBeUndefined();
  await site.post(new Uint8Array());
  await expect.poll(() => entry().lastPing).toBeDefined();
});

test('linked sites are removed from the list if the key of their channel is lost', async () => {
  const { logIn, enterAs, dispatch, entry } = await start();
  await logIn();
  const { linkId = '', sessions } = entry();
  dispatch(setSessionsSync({ actor: 'alice', storage: { linkId, sessions } }));
  await requestKeyStore().removeItem('alice');
  enterAs('alice');
  await expect.poll(() => entry().sessions).toEqual([]);
});

test('a request is rejected and not shown if the account changes while it is being read', async () => {
  const { ask, enterAs, dispatch } = await start();
  const asked = await ask('Rye');
  const openSheet = vi.fn();
  const reading = dispatch(handleURI(asked.link, openSheet));
  enterAs('bruno');
  await reading;
  expect(await responseTo(asked)).toHaveProperty('rejected');
  expect(openSheet).not.toHaveBeenCalled();
});

test('a request is rejected and not shown if its site is removed while it is being read', async () => {
  const { site, logIn, account, dispatch, entry, shown } = await start();
  await logIn();
  const info = await account.getTXInfo();
  vi.spyOn(account, 'getTXInfo').mockImplementationOnce(async () => {
    dispatch(removeSite('proven @carolbakery'));
    return info;
  });
  const asked = await site.askOverSession({ action: site.payment('1.0000 NVX') });
  expect(await responseTo(asked)).toHaveProperty('rejected');
  expect([shown, entry().sessions]).toEqual([[], []]);
});

test('a request that repeats a payment gets its receipt, unless the user wants another payment', async () => {
  const { approve, ask, site } = await start();
  vi.mocked(askUser).mockClear();
  const first = await ask('Spelt');
  const action = site.payment('1.0000 NVX', 'Spelt');
  const second = await site.ask({ action }, { identity: 'missing' });
  await approve(first);
  const paid = await balance();
  vi.mocked(askUser).mockResolvedValueOnce(false);
  await expect(approve(second)).rejects.toThrow(UserCancelledError);
  expect(await balance()).toBe(paid);
  expect((await responseTo(second)).tx).toBe((await responseTo(first)).tx);

  vi.mocked(askUser).mockResolvedValueOnce(true);
  await approve(await ask('Spelt'));
  expect(await balance()).not.toBe(paid);
  await approve(await ask('Oat'));
  expect(askUser).toHaveBeenCalledTimes(2);
});

test('a site is not told of a refusal if the app was closed during the first payment', async () => {
  const { approve, ask } = await start();
  const repeated = await ask('Rye');
  vi.mocked(findRepeated).mockResolvedValueOnce({});
  await expect(approve(repeated)).rejects.toThrow(UserCancelledError);
  const rejected = expect.stringContaining('may still go through');
  expect(await responseTo(repeated)).toMatchObject({ rejected });
});

test('a site that broadcasts by itself gets the same transaction again, unless the user wants another one', async () => {
  const { site, approve } = await start();
  const action = site.payment('1.0000 NVX', 'Emmer');
  const [first, second] = [
    await site.ask({ action, broadcast: false }),
    await site.ask({ action, broadcast: false }),
  ];
  await approve(first);
  vi.mocked(askUser).mockResolvedValueOnce(false);
  await expect(approve(second)).rejects.toThrow(UserCancelledError);
  expect((await responseTo(second)).sig).toBe((await responseTo(first)).sig);
});

test('if the network has lost a payment, and the site asks for it again, both learn that it was made', async () => {
  const { approve, ask } = await start();
  await control.run('norvix.drop', 'norvix', settings.norvix.norvix.nodes.length);
  const first = await ask('Millet');
  await approve(first);
  expect(await balance()).toBeNull();
  vi.mocked(askUser).mockResolvedValueOnce(true);
  const second = await ask('Millet');
  await approve(second);
  expect(await balance()).toBe('1.0000 NVX');
  const response = await responseTo(second);
  expect(response).toMatchObject({ tx: (await responseTo(first)).tx, sig: expect.any(String) });
});

test.each([false, true])(
  'who wants a payment only once has made it, even if the network has lost it: %s',
  async (isLost) => {
    const { approve, ask } = await start();
    if (isLost) await control.run('norvix.drop', 'norvix', settings.norvix.norvix.nodes.length);
    const first = await ask(`Barley ${isLost}`);
    await approve(first);
    const second = await ask(`Barley ${isLost}`);
    vi.mocked(askUser).mockResolvedValueOnce(false);
    await expect(approve(second)).rejects.toThrow(UserCancelledError);
    expect(await balance()).toBe('1.0000 NVX');
    expect((await responseTo(second)).tx).toBe((await responseTo(first)).tx);
  },
);
