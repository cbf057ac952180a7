// @ts-nocheck
import { appendFileSync } from 'node:fs';
import { forgetFailedNodes } from '@libs/chain-api/failedNodes';
import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { test } from 'vitest';
import { appService } from '@/services/appService';
import { initRepositories } from '../initRepositories';
import { EarlierUnconfirmedError, noteThatUserHasLeft, PaidEarlierError, payFromScreen } from './payOnce';

/**
 * Plays seeded stories in which a simulated user pays through the real transaction repository
 * while a simulated chain, three nodes and a bridge misbehave in chosen ways. Time is virtual:
 * timers and replies sit in one queue, and the clock moves as step takes the next entry. Each
 * story draws its faults, builds a chain behind globalThis.fetch, lets the user press, wait, leave
 * and retry, then compares what the user was told with what executed. Faults stop partway so that
 * every payment gets a chance to finish. Verdicts go to the output files with the story's log; a
 * story with problems does not fail the test.
 */
const OUT = process.env.STORY_OUT ?? '/tmp/r5/model.txt';
/**
 * Both ends are inclusive, so FROM and TO set to the same number replay a single story.
 */
const FROM = Number(process.env.STORY_FROM ?? 1), TO = Number(process.env.STORY_TO ?? 200);
const ONLY = process.env.FAULTS?.split(',');
const KIND = process.env.KIND;
/**
 * These names are matched as plain strings by f() and faults.has() further down, so a new entry
 * has no effect until some branch asks for it.
 */
const ALL = ['lost', 'lostResponse', 'twice', 'late', 'busy', 'gateway', 'cpu', 'drained', 'lag', 'nogossip', 'slow', 'down1', 'histLag', 'histDown', 'slowBlock', 'drops', 'fork'];
/**
 * Seeded generator: the same seed gives the same sequence of draws. Every draw advances the shared
 * state, so adding or moving one call shifts all later choices, and old seeds then tell different
 * stories. int(3) yields 0, 1 or 2.
 */
function random(seed) { let a = Math.imul(seed + 1, 2654435761); const next = () => { a |= 0; a = (a + 0x6d2b79f5) | 0; let t = Math.imul(a ^ (a >>> 15), 1 | a); t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t; return ((t ^ (t >>> 14)) >>> 0) / 4294967296; }; return { next, chance: (p) => next() < p, pick: (l) => l[Math.floor(next() * l.length)], int: (n) => Math.floor(next() * n) }; }

// virtual time
const realTimeout = setTimeout, realClear = clearTimeout, realImmediate = setImmediate, realNow = Date.now();
let vt = 0; let seq = 0; let queue = [];
/**
 * A missing or negative delay counts as zero. The returned entry doubles as the timer handle that
 * the replaced clearTimeout looks up in the queue.
 */
const at = (ms, run) => { const e = { at: vt + Math.max(0, ms || 0), seq: seq++, run }; queue.push(e); return e; };
/**
 * Real event loop turns let promise callbacks run while virtual time stands still. Without them
 * the next event could fire before the code under test has reacted to the last one.
 */
const flush = async () => { for (let i = 0; i < 3; i++) await new Promise((d) => realImmediate(d)); };
/**
 * Runs the earliest entry, with ties going to the one queued first. When nothing is due within the
 * limit, the clock still moves up to it: at 1000 with limit 4000 and the next entry at 5000, time
 * becomes 4000, the entry stays queued and false is returned.
 */
async function step(limit = Infinity) {
  let best; for (const e of queue) if (!best || e.at < best.at || (e.at === best.at && e.seq < best.seq)) best = e;
  if (!best || best.at > limit) { if (limit !== Infinity) vt = Math.max(vt, limit); return false; }
  queue.splice(queue.indexOf(best), 1); vt = Math.max(vt, best.at); best.run(); await flush(); return true;
}
/**
 * Events queued while this runs are included if they fall due by the end time, which is fixed at
 * the start.
 */
async function pass(ms) { const end = vt + ms; await flush(); while (await step(end)); }
/**
 * Drives the queue until the promise fulfils. An empty queue may just mean real asynchronous work
 * is pending, so it yields a real turn before trying again, and gives up only after very many
 * rounds. There is no rejection handler, so callers must pass promises that fulfil, as those from
 * tell do.
 */
async function until(promise) { let done = false, out; promise.then((v) => { out = v; done = true; }); await flush(); for (let i = 0; !done; i++) { if (!(await step())) { await new Promise((d) => realImmediate(d)); if (i > 100000) throw new Error('hangs'); } } return out; }

test('model', { timeout: 7_200_000 }, async () => {
  await appService.initialize();
  const set = await initRepositories();
  const tr = set.transaction;
  const signed = new Map();
  let signs = 0;
  // Each signature is a unique counter value that maps back to the signed bytes. The simulated
  // bridge needs this, because it finds the transaction by its signature.
  tr.initSignatureProvider({ getAvailableKeys: async () => ['PUB_K1_7gD4a7D2oBfGgrZZBNZxWEqX1p2iPYx1HB2BFnb4YNY9hVYvSB'], sign: async ({ serializedTransaction }) => { const s = `SIG${++signs}`; signed.set(s, serializedTransaction); return { signatures: [s], serializedTransaction }; } });
  const chainId = tr.constants.CHAIN_ID;
  const auth = { actor: 'alice', permission: 'active' };
  debug.error = () => {}; console.error = () => {};
  // From here on a timer fires only while step, pass or until drives the queue. The setup above
  // had to finish first, on real timers.
  globalThis.setTimeout = ((run, ms, ...a) => at(ms, () => run(...a)));
  globalThis.clearTimeout = ((e) => { const i = queue.indexOf(e); if (i >= 0) queue.splice(i, 1); });
  // The code under test and the simulated chain must share one clock, or expiry times would not
  // line up with block times.
  Date.now = () => realNow + vt;
  // totals maps a fault combination to a pair: stories run, and stories with problems. tally
  // counts outcomes over all stories.
  const totals = {}; let done = 0, presses = 0; const tally = {};
  for (let seed = FROM; seed <= TO; seed++) {
    // Emptying the queue discards leftovers of the previous story, and the jump of four hours puts
    // its moments well into the past. Log times are seconds since t0.
    const r = random(seed); const log = []; queue = []; vt += 4 * 3_600_000; const t0 = vt; const say = (t) => log.push(`${((vt - t0) / 1000).toFixed(2)} ${t}`);
    forgetFailedNodes(); noteThatUserHasLeft(); signed.clear();
    // The cap by ONLY's length lets the loop end: with a single allowed fault and n = 2, a second
    // distinct one could never be drawn.
    const n = r.chance(0.65) ? 1 : 2; const faults = new Set(); while (faults.size < Math.min(n, ONLY?.length ?? 9)) faults.add(r.pick(ONLY ?? ALL));
    // A fault fires only while isFaulty holds, if it was chosen for this story, and then by
    // chance. The chance comes last, so faults that are not chosen use up no random draws.
    let isFaulty = true; const level = r.pick([0.3, 0.6, 0.9]); const f = (name, p = level) => isFaulty && faults.has(name) && r.chance(p);
    // With LIES set, one node gives false answers and the ordinary faults are cleared, apart from
    // those DRAIN and MIX add back. lagOf reads lagMs, declared on the next line, which works
    // because nothing calls it before then. Ordinary lag is 150, 300 or 450 ms, depending on the
    // node.
    const victim = 1 + r.int(3); const LIES = process.env.LIES?.split(','); const lie = LIES && r.pick(LIES); const lieRate = r.pick([0.4, 1]); if (lie) { faults.clear(); if (process.env.DRAIN && r.chance(0.5)) faults.add('drained'); if (process.env.MIX) faults.add(r.pick(ALL)); faults.add(`lie-${lie}`); } const lagOf = (node) => (isFaulty && faults.has('lag') && node === victim ? lagMs : 150 * node);
    const phase = r.pick([3000, 20000, 300000, 1e12]); const lagMs = r.pick([1500, 4000, 9000, 30000]);
    // the chain
    const txs = new Map();
    // Cutting at 23 characters keeps the milliseconds and drops the trailing Z, which has to be
    // added back before such a time is parsed.
    const iso = (ms) => new Date(ms).toISOString().slice(0, 23);
    // Blocks are half a second long and numbered from the clock, so a node's lag shows up directly
    // as an older head.
    const headOf = (node) => Math.floor((realNow + vt - lagOf(node)) / 500);
    // The first eight hex digits carry the block number and filler brings the id to 64 characters;
    // block 255 starts with 000000ff.
    const blockId = (num) => num.toString(16).padStart(8, '0').slice(-8) + 'ab'.repeat(28);
    // Subtracted from clock-based numbers so that reported block numbers begin near one million.
    const BASE = Math.floor(realNow / 500) - 1_000_000;
    const infoOf = (node) => { const h = headOf(node); return { chain_id: chainId, head_block_num: h - BASE, head_block_id: blockId(h - BASE), head_block_time: iso(h * 500), last_irreversible_block_num: h - BASE - 330, last_irreversible_block_id: blockId(h - BASE - 330) }; };
    let isDrained = faults.has('drained');
    let wishes = []; const le = (u) => { const b = Buffer.alloc(8); b.writeBigInt64LE(u); return b; };
    // Finds the wish a transaction belongs to. Payments with a memo carry a tag such as <71> in
    // their bytes; stake and unstake have none and are recognised by their unique amount as eight
    // little-endian bytes. A claim has neither, so it falls back to the first wish, the only one
    // in such a story.
    const keyIn = (bytes) => /<(\d+)>/.exec(Buffer.from(bytes).toString('latin1'))?.[1] ?? (wishes.find((w) => Buffer.from(bytes).includes(le(w.units))) ?? wishes[0]).key;
    // A claim can take effect once, so any other included transaction blocks this one.
    let isClaim = false; const isClaimed = (t) => isClaim && [...txs.values()].some((o) => o !== t && o.block);
    // The hash of the bytes is the identity: sending the same bytes again finds the same record,
    // while a rebuilt transaction gets a new one and can execute as well. The expiry is read from
    // the first four bytes, in seconds, and converted to virtual time. known holds, for each node,
    // the moment from which it knows the transaction.
    const get = (bytes) => { const id = bytesToHex(sha256(bytes)); let t = txs.get(id); if (!t) txs.set(id, (t = { id, key: keyIn(bytes), exp: new DataView(bytes.buffer, bytes.byteOffset).getUint32(0, true) * 1000 - realNow, known: {} })); return t; };
    const err = (code, status = 500, m = `code ${code}`) => ({ status, body: { code: status, message: 'Internal Service Error', error: { code, name: 'x', what: 'x', details: [{ message: m }] } } });
    // Schedules inclusion in a block after 100 to 999 ms, or up to about 9.5 s with slowBlock.
    // Expiry and earlier inclusion are checked when the event fires, since both can change in the
    // meantime. A dropped transaction is also forgotten by the nodes, so the same bytes can be
    // accepted again. A fork clears the block but leaves known alone, so nodes keep answering
    // duplicate until it perhaps executes again.
    const include = (t) => { if (t.block || t.isQueued) return; t.isQueued = true; const d = f('slowBlock') ? 500 + r.int(9000) : 100 + r.int(900); at(d, () => { t.isQueued = false; if (t.exp < vt || t.block) return; if (isClaimed(t)) { t.known = {}; return; } if (isDrained || f('drops', 0.3)) { say(`   dropped <${t.key}>`); t.isDropped = true; t.known = {}; return; } t.block = vt; say(`   EXECUTED <${t.key}> ${t.id.slice(0, 4)}`); if (f('fork', level / 2)) at(200 + r.int(3000), () => { say(`   fork undoes <${t.key}>`); t.block = undefined; at(r.int(2500), () => { if (t.exp > vt && !t.block) { t.block = vt; say(`   EXECUTED again <${t.key}>`); } }); }); }); };
    // A node learns of a transaction by push or gossip, or from the block once its own lagging
    // view has reached it.
    const knows = (node, t) => (t.known[node] !== undefined && t.known[node] <= vt) || (t.block && t.block + lagOf(node) <= vt);
    // The order of checks matters. Duplicates are reported before missing signatures, so an
    // unsigned push works as a question: 409 means this node knows the transaction, 401 means it
    // does not. Balance comes later still, so a transaction the node already holds is a duplicate
    // even when the account is drained. Expiry is judged by the node's own head time, so a lagging
    // node accepts a transaction for longer.
    const push = (node, bytes, isSigned) => {
      const t = get(bytes); const headTime = headOf(node) * 500 - realNow;
      if (t.exp < headTime) return err(3040005);
      if (knows(node, t)) return err(3040008, 409, 'duplicate');
      if (!isSigned) return err(3090003, 401);
      if (isDrained) return err(3050003, 500, 'overdrawn balance');
      if (isClaimed(t) && [...txs.values()].some((o) => o !== t && knows(node, o))) return err(3050003, 500, 'already claimed');
      if (f('cpu')) return err(r.pick([3080004, 3080006, 3080002]));
      // Gossip reaches the other nodes after 50 to 849 ms. Taking the minimum keeps an earlier
      // arrival from being postponed.
      t.known[node] = vt; for (const o of [1, 2, 3]) if (o !== node && !faults.has('nogossip')) t.known[o] = Math.min(t.known[o] ?? Infinity, vt + 50 + r.int(800));
      include(t);
      return { status: 202, body: { transaction_id: t.id, processed: { id: t.id, block_num: headOf(node) - BASE + 1 } } };
    };
    const answer = (node, path, body) => {
      if (path === 'get_info') return { status: 200, body: infoOf(node) };
      if (path === 'get_block') return { status: 200, body: { id: blockId(Number(body.block_num_or_id)), timestamp: iso(0) } };
      if (path === 'push_transaction') return push(node, hexToBytes(body.packed_trx), body.signatures.length > 0);
      // History shows a transaction only once it has been in a block for a second, or longer with
      // histLag. One that is merely pending gets the same answer as one that does not exist.
      if (path === 'get_transaction') { const t = txs.get(body.id); const lag = 1000 + (isFaulty && faults.has('histLag') ? histLag : 0); return t?.block && t.block + lag <= vt ? { status: 200, body: { id: t.id, block_num: 5, traces: [{}] } } : err(3040011); }
      throw new Error(path);
    };
    const histLag = r.pick([5000, 60000, 240000]);
    const withdrawals = [];
    globalThis.fetch = (url, init = {}) => new Promise((resolve, reject) => {
      const u = String(url); const node = Number(/\/norvix\/node(\d+)\//.exec(u)?.[1]); const isBridge = u.endsWith('/withdraw');
      const fail = () => reject(new TypeError('Failed to fetch'));
      // Aborting rejects the caller's promise but leaves queued events in place, so a request the
      // caller gave up on can still reach the chain.
      init.signal?.addEventListener('abort', () => reject(new DOMException('aborted', 'AbortError')));
      if ((!node || node > 3) && !isBridge) return at(20, fail);
      const path = u.split('/').at(-1); const body = JSON.parse(init.body);
      // isReal leaves out unsigned pushes. Faults that depend on a payment taking effect test it
      // rather than isPush.
      const isPush = path === 'push_transaction' || isBridge; const isReal = isBridge || (isPush && body.signatures.length);
      const respond = (a, ms) => at(ms, () => resolve(new Response(typeof a.body === 'string' ? a.body : JSON.stringify(a.body), { status: a.status })));
      const run = () => {
        if (!isBridge) return answer(node, path, body);
        // The bridge submits through a random node and treats a duplicate as success, so repeating
        // a withdrawal request with the same signature succeeds without a second payment.
        const bytes = signed.get(body.signatures[0]); const a = push(1 + r.int(3), bytes, true);
        return a.status === 202 || a.status === 409 ? { status: 200, body: { success: true, id: 'x' } } : { status: 400, body: { error: a.body.error.details[0].message } };
      };
      // The lying node alternates between false and honest periods, starting with false. With a
      // phase of 20000 it lies at 5 s, is honest at 25 s and lies again at 45 s; a phase of 1e12
      // never turns honest.
      const isHonestNow = Math.floor((vt - t0) / phase) % 2 === 1; const chosen = lie;
      if (lie && isFaulty && !isHonestNow && !isBridge && node === victim && r.chance(lieRate)) {
        const lie = chosen === 'chaos' ? r.pick(['withhold+silent','withhold+refuse','withhold+expired','withhold+ok','duplicate','ok','unknown','hist-found','hist-absent','time','badref','none']) : chosen;
        const ok = (id) => ({ status: 202, body: { transaction_id: id, processed: { id, block_num: 9 } } });
        const id = isPush && bytesToHex(sha256(hexToBytes(body.packed_trx)));
        const send = () => push(node, hexToBytes(body.packed_trx), true);
        // The node holds back the signed transaction and offers it to all three nodes later, up to
        // 599 s on, whatever it tells the caller now. If the transaction is already in a block by
        // then, nothing is sent, and push still turns away expired ones.
        if (isReal && /withhold/.test(lie)) { const d = r.pick([500, 3000, 20000, 200000, 550000, 595000, 599000]); at(d, () => { if (get(hexToBytes(body.packed_trx)).block) return; for (const o of [1, 2, 3]) { const a = push(o, hexToBytes(body.packed_trx), true); say(`   LIAR broadcasts <${keyIn(hexToBytes(body.packed_trx))}> at ${o}: ${a.status}`); } }); }
        if (isPush && lie === 'withhold+silent') return at(20, fail);
        if (isPush && lie === 'withhold+refuse') return respond(err(r.pick([3080004, 3050003, 3040007, 3090003])), 20);
        if (isPush && lie === 'withhold+expired') return respond(err(3040005), 20);
        if (isPush && lie === 'withhold+ok') return respond(isReal ? ok(id) : err(3090003, 401), 20);
        if (isPush && lie === 'duplicate') return respond(err(3040008, 409), 20);
        if (isPush && lie === 'ok') return respond(ok(id), 20);
        // The transaction really goes through, yet the caller reads the answer that means unknown.
        if (isPush && lie === 'unknown') { if (isReal) run(); return respond(err(3090003, 401), 20); }
        if (path === 'get_transaction' && lie === 'hist-found') return respond({ status: 200, body: { id: body.id, block_num: 3, traces: [{}] } }, 20);
        if (path === 'get_transaction' && (lie === 'hist-absent' || /withhold/.test(lie))) return respond(err(3040011), 20);
        if (path === 'get_info' && lie === 'time') { const i = infoOf(node); const d = r.pick([-3600e3, -15e3, 15e3, 600e3, 86400e3]); i.head_block_time = iso(Date.parse(`${i.head_block_time}Z`) + d); return respond({ status: 200, body: i }, 5); }
        if (path === 'get_block' && lie === 'badref') return respond({ status: 200, body: { id: blockId(Number(body.block_num_or_id)).slice(0, 40) + 'ee'.repeat(12), timestamp: iso(0) } }, 5);
        if (path === 'get_info' && lie === 'badref') { const i = infoOf(node); i.last_irreversible_block_num += r.pick([-5000, 300, 5000]); i.head_block_num += 200; return respond({ status: 200, body: i }, 5); }
        if (path === 'get_block' && lie === 'time') return respond({ status: 200, body: { id: 'f'.repeat(64), timestamp: iso(0) } }, 5);
      }
      const slow = f('slow', level / 2) ? r.pick([2000, 6000, 12000]) : 0;
      // The way there and the way back are separate delays, since the chain acts on arrival. A
      // failure after that point hides a payment that may have happened.
      const there = 10 + r.int(isBridge ? 1500 : 120) + slow, back = 10 + r.int(120);
      if (isReal) say(`   ${isBridge ? 'bridge' : `node${node}`} <- <${keyIn(isBridge ? signed.get(body.signatures[0]) : hexToBytes(body.packed_trx))}>`);
      if (faults.has('down1') && isFaulty && node === victim) return at(r.pick([20, 20, 30000]), fail);
      if (path === 'get_transaction' && f('histDown', 1)) return respond({ status: 404, body: '{"code":404,"message":"Not Found"}' }, 50);
      if (f('busy', isPush ? level : level / 5)) return respond(r.pick([{ status: 503, body: '' }, { status: 429, body: '{}' }, { status: 503, body: '{"code":503,"error":{"code":3080006}}' }]), there);
      if (isPush && f('lost')) return at(there, fail);
      // The caller sees a failure first and the request arrives afterwards: with 60 ms there and a
      // delay of 15000, it fails at 60 ms and reaches the chain at 15060 ms.
      if (isReal && f('late')) { const d = r.pick([1000, 4000, 15000, 90000]); at(there + d, () => { const a = run(); say(`   late at ${isBridge ? 'bridge' : node}: ${a.status}`); }); return at(there, fail); }
      at(there, () => {
        let a = run();
        if (isReal && a.status >= 400 && a.status !== 409) say(`   ${node || 'bridge'} refuses ${JSON.stringify(a.body).slice(-70, -3)}`);
        if (isReal && f('lostResponse')) return at(back, fail);
        // The request has already run here, so none of these replies says whether the payment was
        // accepted.
        if (isReal && f('gateway')) return respond(r.pick([{ status: 504, body: '<html>' }, { status: 500, body: '{"code":500,"message":"upstream"}' }, { status: 200, body: '{}' }, { status: 408, body: '{"error":"timeout"}' }]), back);
        // The request runs a second time and only that second answer is returned. If a node took
        // it with 202 the first time, the caller sees 409.
        if (isReal && f('twice')) return at(r.int(1500), () => respond(run(), back));
        respond(a, back);
      });
    });
    // the user
    const problems = []; const kind = KIND ?? r.pick(['token', 'token', 'withdraw', 'nft', 'stake', 'claim', 'site']);
    // A wish is one payment the user wants made exactly once, however often it is pressed.
    // Recipients and amounts repeat on purpose, so the key tells wishes apart. For seed 7 and i =
    // 1 the key is 71 and units is 1000071, which amountOf turns into 100.0071.
    wishes = Array.from({ length: kind === 'claim' ? 1 : 1 + r.int(3) }, (_, i) => ({ units: BigInt(1000000 + seed % 100000 * 10 + i), variant: '', id: i, key: String(seed * 10 + i), to: kind === 'stake' || kind === 'claim' ? 'self' : r.pick(['bruno', 'carol']), q: `${r.pick([1, 1, 2])}.0000`, told: [], state: 'open', isUnknown: false }));
    const ofKey = (w) => [...txs.values()].filter((t) => t.key === w.key);
    // Counts distinct transactions in a block right now, so 2 means the wish was paid twice, while
    // one undone by a fork does not count.
    const executed = (w) => ofKey(w).filter((t) => t.block).length;
    // Turns every outcome, errors included, into a pair of verdict and reason, so the promise
    // never rejects.
    const tell = (p) => p.then(() => ['sent', ''], (e) => e instanceof PaidEarlierError ? ['paid earlier', ''] : e instanceof EarlierUnconfirmedError ? ['held back', ''] : e instanceof UnconfirmedError ? ['unknown', ''] : ['failed', `${e.name} ${e.message}`]);
    isClaim = kind === 'claim';
    const amountOf = (w) => `${w.units / 10000n}.${String(w.units % 10000n).padStart(4, '0')}`;
    const pressOther = (w) => {
      const memo = `<${w.key}>${w.variant}`;
      if (kind === 'nft') return tr.sendNFTs({ assetIds: [String(1099511627776 + w.id)], from: 'alice', to: w.to, memo, auth });
      if (kind === 'stake') return w.id % 2 ? tr.stake(auth, amountOf(w), ['deltanode']) : tr.unstake(auth, amountOf(w));
      if (kind === 'claim') return tr.claim(auth, String(seed));
      const action = { account: 'eosio.token', name: 'transfer', authorization: [{ actor: 'alice', permission: 'active' }], data: { from: 'alice', to: w.to, quantity: `${w.q} NVX`, memo } };
      // The callback signs without broadcasting and hands back signature and bytes, leaving the
      // sending to sendRequested.
      return tr.sendRequested([action], async () => { const s = await tr.transact({ actions: [action] }, auth, { broadcast: false }); return { signatures: s.signatures, serializedTransaction: s.serializedTransaction }; }, 'https://a.example');
    };
    const coin = { coin: 'USDC', xtokenSymbol: 'XUSDC', xtokenContract: 'xtokens', xtokenPrecision: 6 };
    // The variant follows the closing bracket of the tag, so an edited memo changes the
    // transaction's bytes while keyIn still finds the same wish.
    const press = (w, front) => tell(payFromScreen(() => front.on, () => !['token', 'withdraw'].includes(kind) ? pressOther(w) : kind === 'token'
      ? tr.sendToken({ asset: { quantity: `${w.q} NVX`, contract: 'eosio.token' }, from: 'alice', to: w.to, memo: `<${w.key}>${w.variant}`, auth })
      : tr.sendWithdrawal({ auth, coin, address: `G${w.to}?memo=<${w.key}>${w.variant}`, amount: w.q, fee: '0.1', wallet: { network: 'xlm' } }, 'q1')));
    // Records what the user was told. A failure reported while a transaction for the wish is in a
    // block is a problem at once, unless the reason mentions cancelling or rejecting.
    const settle = (w, told, why) => {
      w.told.push(told); tally[told] = (tally[told] ?? 0) + 1; say(`<${w.key}> told ${told} ${why}`);
      if (told === 'sent') { w.state = 'done'; w.at = vt; }
      if (told === 'unknown') w.isUnknown = true;
      if (told === 'failed' && !/cancel|reject/i.test(why)) {
        if (executed(w) && w.state !== 'done') problems.push(`FALSE FAILED <${w.key}>`);
        w.failedAt = vt; tally[`F ${why.slice(0, 50)}`] = (tally[`F ${why.slice(0, 50)}`] ?? 0) + 1;
      }
    };
    const background = new Set();
    // Plays the user checking past payments after three seconds. It closes at most one open wish
    // to the same recipient, trying the pressed wish first, and a transaction still waiting for
    // its block counts as visible.
    const alive = (x) => ofKey(x).some((t) => t.block || t.isQueued); const readHistory = async (w) => { await pass(3000); const was = [w, ...wishes].find((x) => x.state === 'open' && x.to === w.to && alive(x)); if (was) { was.state = 'done'; was.at = vt; say(`history shows <${was.key}>`); } else say('history shows nothing'); };
    for (let round = 0; round < 30 && wishes.some((w) => w.state === 'open'); round++) {
      // Eight rounds may go wrong; the remaining 22 give each open wish a chance to complete, so
      // one still open at the end is reported.
      if (round === 8) { isFaulty = false; isDrained = false; say('faults end'); }
      if (isDrained && r.chance(0.3)) { isDrained = false; say('   money arrives'); }
      const open = wishes.filter((x) => x.state === 'open'); const w = r.chance(0.6) ? open[0] : r.pick(open);
      // Payments left running may have settled since the last round. History is read before
      // pressing because it can close the wish just picked, hence the state check that follows.
      await flush(); for (const x of wishes) if (x.mustLook) { x.mustLook = false; await readHistory(x); }
      if (w.state !== 'open') continue;
      // One object stands for one visit to the screen. Its identity matters: a press after a
      // failure that was not seen on this same visit marks the wish as isF2, which the final count
      // treats differently.
      const front = { on: true };
      for (let again = 0; again < 4 && w.state === 'open'; again++) {
        presses++; if (w.failedAt !== undefined && w.failedFront !== front) w.isF2 = true; say(`press <${w.key}> ${w.q} to ${w.to}${w.isF2 ? ' (F2)' : ''}`);
        const p = press(w, front);
        if (kind !== 'site' && r.chance(0.12)) {
          await pass(r.pick([50, 500, 3000, 8000])); front.on = false; noteThatUserHasLeft(); await flush(); say('leaves while it runs');
          // The outcome is settled whenever it arrives, and the background set keeps the promise
          // so that the story can wait for it at the end.
          const b = p.then(([told, why]) => { settle(w, told, why); background.delete(b); if (told === 'paid earlier') w.mustLook = true; }); background.add(b); w.isBusy = b;
          // waits for the outcome, mostly
          if (r.chance(0.6)) await until(b); else await flush();
          break;
        }
        const [told, why] = await until(p); settle(w, told, why); if (told === 'failed') w.failedFront = front;
        if (told === 'sent') break;
        if (told === 'paid earlier') { await readHistory(w); break; const was = [w, ...wishes].find((x) => x.state === 'open' && x.to === w.to && executed(x)); if (was) { was.state = 'done'; was.at = vt; say(`history shows <${was.key}>`); } else say('history shows nothing'); break; }
        if ((told === 'unknown' || told === 'held back') && r.chance(0.4)) { await pass(r.pick([5000, 60000])); for (const x of wishes) if (x.state === 'open' && executed(x)) { x.state = 'done'; x.at = vt; say(`history shows <${x.key}>`); } }
        await pass(r.pick([300, 1500, 1500, 10000, 60000, 200000, 700000, 1000000]));
        // Leaving the screen ends the retries of this visit. The memo may change first, so the
        // next press differs in its bytes from the earlier one.
        if (r.chance(0.3)) { if (kind !== 'site' && r.chance(0.3)) { w.variant = '+'.repeat(r.int(4)); say(`memo ${w.variant}`); } break; }
      }
      for (const x of wishes) if (x.mustLook) { x.mustLook = false; await readHistory(x); }
      if (front.on) { front.on = false; noteThatUserHasLeft(); }
      // Reopens a wish believed done whose payment is not on the chain. It waits over 60 s and
      // until each of its transactions was dropped or has expired, because one that is still valid
      // could yet execute next to a new payment.
      for (const x of wishes) if (x.state === 'done' && !executed(x) && vt > x.at + 60000 && ofKey(x).every((t) => t.isDropped || t.exp < vt)) { x.state = 'open'; x.wasDropped = true; say(`<${x.key}> is missing`); }
      await pass(r.pick([300, 2000, 20000, 120000]));
    }
    // Iterates over a copy, since each promise removes itself from the set when it settles.
    for (const b of [...background]) await until(b);
    // Half an hour without faults outlasts the longest held-back broadcast of 599 s, so late
    // arrivals have landed before anything is counted.
    isFaulty = false; isDrained = false; await pass(1_800_000);
    for (const w of wishes) {
      const count = executed(w);
      // Two executions are a problem, except when a node lied and the user pressed again on
      // another visit after a failure; those are only tallied as F2.
      if (count > 1 && !(lie && w.isF2)) problems.push(`TWICE <${w.key}>`); if (count > 1 && lie && w.isF2) tally.F2 = (tally.F2 ?? 0) + 1;
      if (count === 0 && w.state === 'done' && !faults.has('drops') && !ofKey(w).some((t) => t.isDropped)) problems.push(`FALSE SENT <${w.key}>`);
      // Still open at the end means either that the payment executed without the user learning of
      // it, or that it never went through.
      if (w.state === 'open') problems.push(count ? `UNAWARE <${w.key}>` : `STUCK <${w.key}>`);
    }
    // Sorting makes the same pair of faults share one entry, whichever was drawn first.
    const key = [...faults].sort().join('+'); totals[key] ??= [0, 0]; totals[key][0]++; if (problems.length) totals[key][1]++;
    if (problems.length) appendFileSync(OUT, `=== ${seed} ${kind} [${key}] ${problems.join('; ')}\n${log.join('\n')}\n`);
    // Progress is written every 200 stories, listing only the fault combinations that had
    // problems.
    if (++done % 200 === 0) appendFileSync(`${OUT}.totals`, `${done} presses ${presses} ${JSON.stringify(tally)} bad ${JSON.stringify(Object.fromEntries(Object.entries(totals).filter(([, v]) => v[1])))}\n`);
  }
  appendFileSync(`${OUT}.totals`, `END ${done} presses ${presses} ${JSON.stringify(tally)} bad ${JSON.stringify(Object.fromEntries(Object.entries(totals).filter(([, v]) => v[1])))}\n`);
  globalThis.setTimeout = realTimeout; globalThis.clearTimeout = realClear;
});
