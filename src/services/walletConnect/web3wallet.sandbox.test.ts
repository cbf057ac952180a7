import { expect, test, vi } from 'vitest';
import { wait } from '@/lib/wait';
import { settings } from '@/settings/settings';
import type { WcRequestEvent } from '@/types/signingRequests';
import { SandboxControl } from '../../../sandbox/control';
import { formatJsonRpcResult } from './protocol';
import { respond } from './responses';
import { web3wallet } from './web3wallet';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

test('WalletKit has only one instance, which starts even if the relay does not respond', async () => {
  await control.fault('relay', { status: 503 });
  expect(web3wallet.instance).toBeUndefined();
  await Promise.all([web3wallet.initialize(), web3wallet.initialize()]);
  const kit = web3wallet.instance;
  expect(kit?.core.relayUrl).toBe(settings.walletConnect.relay);
  expect(kit?.getActiveSessions()).toEqual({});

  await web3wallet.initialize();
  expect(web3wallet.instance).toBe(kit);
});

test.each([
  [{}, undefined],
  [{ origin: null, isScam: {} }, undefined],
  [{ isScam: true }, { isScam: true }],
  [{ origin: 'https://bakerv.example' }, { origin: 'https://bakerv.example' }],
])('the response %j of the verify service gives the result %j', async (body, verdict) => {
  const { verify } = (await web3wallet.require()).core;
  // By default WalletKit does not call the verify service while tests run.
  Object.assign(verify, { isDevEnv: false });
  await control.fault('verify', { body: JSON.stringify(body) });
  expect(await verify.resolve({ hash: 'c0ffee' }).catch(() => undefined)).toEqual(verdict);
});

test('a message without encryption is refused, since the relay could request a payment with it', async () => {
  const { crypto } = (await web3wallet.require()).core;
  const forged = btoa('\u0002{"method":"wc_sessionRequest"}');
  for (const message of [forged, [forged] as unknown as string])
    await expect(crypto.decode('site', message)).rejects.toThrow('Unencrypted');
});

test('what no honest site sends is refused, since WalletKit would save it or end the app', async () => {
  const { crypto, history } = (await web3wallet.require()).core;
  const topic = await crypto.setSymKey('cd'.repeat(32));
  const isRead = async (message: object) => {
    const text = await crypto.encode(topic, { id: 1, jsonrpc: '2.0', ...message } as never);
    return crypto.decode(topic, text).then(
      () => true,
      () => false,
    );
  };
  const method = 'wc_sessionRequest';
  for (const expiryTimestamp of [1, null]) {
    expect(await isRead({ method, params: { request: { expiryTimestamp } } })).toBe(true);
  }
  expect(await isRead({ method, id: 'text' })).toBe(false);
  expect(await isRead({ method: 'wc_sessionAuthenticate' })).toBe(false);
  // WalletConnect's parser reads "1n" as a BigInt.
  for (const expiryTimestamp of [{ toString: 1 }, '1n']) {
    expect(await isRead({ method, params: { expiryTimestamp } })).toBe(false);
    expect(await isRead({ method, params: { request: { expiryTimestamp } } })).toBe(false);
  }

  const nested = JSON.parse('['.repeat(500) + ']'.repeat(500));
  expect(await isRead({ method, params: { request: { params: ['0x00', nested] } } })).toBe(false);

  const canRespondTo = (request: string) => {
    history.set(topic, { id: 1, jsonrpc: '2.0', method: request, params: {} });
    return isRead({ result: true }).finally(() => history.delete(topic));
  };
  expect(await canRespondTo('wc_sessionUpdate')).toBe(true);
  expect(await canRespondTo('wc_sessionPing')).toBe(false);
  expect(await canRespondTo('wc_sessionPropose')).toBe(false);
});

test('a site that has ended its session holds up no other site if the connection is replaced', async () => {
  const { relayer } = (await web3wallet.require()).core;
  vi.spyOn(relayer.subscriber, 'unsubscribe').mockReturnValue(new Promise(() => {}));
  await relayer.unsubscribe('the ended session');
});

test('a site whose message waits for the network holds up no other site', async () => {
  const { engine } = (await web3wallet.require()).engine.signClient;
  const handled: string[] = [];
  Object.assign(engine, {
    onSessionPingRequest(site: string) {
      handled.push(site);
      return new Promise(() => {});
    },
  });
  for (const topic of ['slow', 'slow', 'other']) {
    const message = { topic, payload: { method: 'wc_sessionPing' } };
    const handling = Reflect.get(engine, 'onRelayEventRequest')(message);
    // Otherwise the message would be lost if the user closes the wallet meanwhile.
    expect(await Promise.race([handling, wait(10).then(() => 'waits')])).toBe('waits');
  }
  expect(handled).toEqual(['slow', 'other']);
});

test('a flood of messages is ignored, but not the messages of other sites', async () => {
  const { relayer } = (await web3wallet.require()).core;
  vi.spyOn(relayer.subscriber, 'isKnownTopic').mockResolvedValue(true);
  vi.spyOn(Date, 'now').mockReturnValue(0);
  const isIgnored = (topic: string, message: string): Promise<boolean> =>
    Reflect.get(relayer, 'shouldIgnoreMessageEvent')({ topic, message });
  const flood = await Promise.all(
    Array.from({ length: 1000 }, (_, id) => isIgnored('flood', `${id}`)),
  );
  expect(flood.indexOf(true)).toBe(60);
  expect(await isIgnored('site', 'x'.repeat(1_000_000))).toBe(false);
  vi.restoreAllMocks();
});

test('WalletKit recognises old messages, but keeps neither their text nor the content of requests', async () => {
  const kit = await web3wallet.require();
  const { history, relayer } = kit.core;
  for (const text of ['old', 'new']) await relayer.messages.set('site', text, 'inbound');
  expect(relayer.messages.has('site', 'old')).toBe(true);
  expect(Object.values(relayer.messages.get('site'))).toEqual(['', 'new']);
  // WalletKit saves its lists with each message, so they must not grow.
  for (let id = 0; id < 300; id += 1) await relayer.messages.set('site', `${id}`, 'inbound');
  const unhandled = relayer.messages.getWithoutAck(['site']).site;
  for (const list of [Object.keys(relayer.messages.get('site')), unhandled])
    expect(list).toHaveLength(201);
  expect(relayer.messages.has('site', '100')).toBe(true);

  const request = { id: 7, topic: 'site', params: { request: {} } } as WcRequestEvent;
  await kit.engine.signClient.pendingRequest.set(request.id, request);
  const params = { request: { method: 'foo', params: 'x'.repeat(100_000) } };
  history.set('site', { id: 7, jsonrpc: '2.0', method: 'wc_sessionRequest', params });
  history.set('site', { id: 8, jsonrpc: '2.0', method: 'x'.repeat(100_000), params: {} });
  expect(JSON.stringify(history.values).length).toBeLessThan(300);
  vi.spyOn(kit, 'respondSessionRequest').mockResolvedValue();
  respond(request, formatJsonRpcResult(7, '0x'));
  await expect.poll(() => history.keys).toEqual([]);

  // The history is saved with each request, too.
  const waiting = { id: 9, jsonrpc: '2.0' as const, method: 'wc_sessionRequest', params: {} };
  history.set('site', waiting);
  history.set('other site', { ...waiting, id: 10 });
  for (let id = 100; id < 400; id += 1) {
    history.set('site', { ...waiting, id });
    await history.resolve({ id, jsonrpc: '2.0', result: '' });
  }
  expect(history.keys).toHaveLength(203);
  expect(history.keys).toEqual(expect.arrayContaining([9, 10]));
});
