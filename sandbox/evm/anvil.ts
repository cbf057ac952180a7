import { type ChildProcess, spawn } from 'node:child_process';
import { request } from 'node:http';
import { createRequire } from 'node:module';
import path from 'node:path';
import { setTimeout } from 'node:timers/promises';
import type { Clock } from '../clock';
import { toSeconds } from '../clock';
import { UnevenProvider } from './unevenProvider';

export interface AnvilOptions {
  chainId: number;
  /** Milliseconds since the epoch of the first block. Without it, now. */
  genesisTime?: number;
  /** Wei. The first block's; later ones follow EIP-1559. */
  baseFee?: bigint;
  /** A chain from before EIP-1559, with this gas price in wei. */
  legacyGasPrice?: bigint;
  /** Runs once, before anybody else reaches the node. */
  seed?(node: Anvil): Promise<void>;
}

/** The EVM nodes of one world. Each starts when it is first used. */
export class Anvils {
  private readonly nodes = new Map<string, Promise<Anvil>>();
  private readonly processes: ChildProcess[] = [];
  private isStopped = false;

  constructor(private readonly clock: Clock) {}

  /** The options count only at the first call with a name. */
  node(name: string, options: AnvilOptions): Promise<Anvil> {
    const node = this.nodes.get(name) ?? this.start(options);
    this.nodes.set(name, node);
    return node;
  }

  stop(): void {
    this.isStopped = true;
    for (const child of this.processes) child.stdin?.end();
  }

  private async start(options: AnvilOptions): Promise<Anvil> {
    if (this.isStopped) throw new Error('This world has ended');
    const child = launch({ genesisTime: this.clock.now(), ...options });
    this.processes.push(child);
    const node = new Anvil(await portOf(child), this.clock);
    await options.seed?.(node);
    return node;
  }
}

/** Begins with the time, since the sandbox too may be started again. */
let unusedNonce = Date.now();

/** A transaction that no block takes stays in the pool for ever. */
const MINING_POLLS = 2000;

/** A real EVM node, which mines every transaction at once. */
export class Anvil {
  readonly provider = new UnevenProvider((request) => this.post({ jsonrpc: '2.0', ...request }));

  constructor(
    private readonly port: number,
    private readonly clock: Clock,
  ) {}

  /** Any JSON-RPC method, anvil's own included: `call('anvil_setBalance', address, '0x10')`. */
  async call<Result = string>(method: string, ...params: unknown[]): Promise<Result> {
    const response = await this.post({ jsonrpc: '2.0', id: 1, method, params });
    const { result, error } = response as { result: Result; error?: { message: string } };
    if (error) throw new Error(`${method}: ${error.message}`);
    if (/^eth_send/.test(method)) await this.untilMined();
    return result;
  }

  /** The response to a wallet's request, or batch. Like a public node it has no keys and no tricks. */
  async serve(body: unknown): Promise<unknown> {
    if (Array.isArray(body)) return Promise.all(body.map((entry) => this.serve(entry)));
    const { id = null, method = '' } = (body ?? {}) as { id?: unknown; method?: string };
    if (!/^(eth|net|web3)_/.test(method) || /^eth_(sign|send(?!Raw))/.test(method)) {
      const message = `the method ${method} does not exist/is not available`;
      return { jsonrpc: '2.0', id, error: { code: -32601, message } };
    }
    const { params } = body as { params?: unknown[] };
    const other = await this.provider.respond({ id, method, params });
    if (other) return other;
    if (method !== 'eth_sendRawTransaction') return withPublicError(await this.post(body));
    await this.followClock();
    const response = await this.post(body);
    await this.untilMined();
    return response;
  }

  /** anvil responds first and mines a moment later, which would leave tests to chance. */
  private async untilMined(): Promise<void> {
    const isWaiting = async () =>
      (await this.call<boolean>('anvil_getAutomine')) &&
      Number((await this.call<{ pending: string }>('txpool_status')).pending) > 0;
    for (let tries = 0; tries < MINING_POLLS && (await isWaiting()); tries++) await setTimeout(2);
  }

  /**
   * Gives accounts nonces that no earlier world has used: an app that stays open across a reset remembers
   * its transactions by them.
   */
  async startNonces(addresses: string[]): Promise<void> {
    unusedNonce += 1000;
    for (const address of addresses) {
      await this.call('anvil_setNonce', address, `0x${unusedNonce.toString(16)}`);
    }
  }

  /** Gives the next block the sandbox's time. */
  async followClock(): Promise<void> {
    await this.call('evm_setTime', toSeconds(this.clock.now()));
  }

  // Not `fetch`: where tests imitate a browser, that one keeps to the rules of a page.
  private post(body: unknown): Promise<unknown> {
    const headers = { 'Content-Type': 'application/json' };
    return new Promise((resolve, reject) => {
      request({ host: '127.0.0.1', port: this.port, method: 'POST', headers }, (response) => {
        readJson(response).then(resolve, reject);
      })
        .on('error', reject)
        .end(JSON.stringify(body));
    });
  }
}

/** Other nodes do not call a lack of gas their own fault. */
function withPublicError(response: unknown): unknown {
  const { id, error } = response as { id?: unknown; error?: { message: string } };
  if (error?.message !== 'EVM error OutOfGas') return response;
  return { jsonrpc: '2.0', id, error: { code: -32000, message: 'out of gas' } };
}

async function readJson(stream: AsyncIterable<Buffer>): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of stream) chunks.push(chunk);
  return JSON.parse(Buffer.concat(chunks).toString());
}

/** The shell ends the node when its input closes, which also happens when this process is killed. */
const UNTIL_INPUT_CLOSES = '"$@" & exec >&- 2>&-; read _; kill -9 $!; wait';

function launch({ chainId, genesisTime = 0, baseFee, legacyGasPrice }: AnvilOptions): ChildProcess {
  const flags = {
    port: 0,
    accounts: 0,
    threads: 1,
    'chain-id': chainId,
    timestamp: toSeconds(genesisTime),
    ...(baseFee !== undefined && { 'base-fee': baseFee }),
    ...(legacyGasPrice !== undefined && { hardfork: 'berlin', 'gas-price': legacyGasPrice }),
  };
  const args = Object.entries(flags).flatMap(([name, value]) => [`--${name}`, String(value)]);
  return spawn('sh', ['-c', UNTIL_INPUT_CLOSES, 'sh', binary(), ...args]);
}

/** The package's own command would leave the node running when it is stopped. */
function binary(): string {
  const { platform, arch } = process;
  const name = `@foundry-rs/anvil-${platform}-${arch === 'x64' ? 'amd64' : arch}`;
  return createRequire(path.resolve('package.json')).resolve(`${name}/bin/anvil`);
}

function portOf(child: ChildProcess): Promise<number> {
  return new Promise((resolve, reject) => {
    let output = '';
    const read = (chunk: Buffer) => {
      output += chunk;
      const port = /Listening on [\d.]+:(\d+)\n/.exec(output)?.[1];
      if (!port) return;
      // The pipe goes on flowing: a node that nobody reads would block on its log.
      child.stdout?.off('data', read).resume();
      resolve(Number(port));
    };
    child.on('error', reject).stderr?.on('data', read);
    child.stdout?.on('data', read).on('end', () => reject(new Error(`anvil ended: ${output}`)));
  });
}
