import { type ChildProcess, spawn } from 'node:child_process';
import { request } from 'node:http';
import { createRequire } from 'node:module';
import path from 'node:path';
import { setTimeout } from 'node:timers/promises';
import type { Clock } from '../clock';
import { toSeconds } from '../clock';
import { UnreliableProvider } from './unreliableProvider';

export interface AnvilOptions {
  chainId: number;
  /** The time of the first block in milliseconds; by default the current time. */
  genesisTime?: number;
  /** The first block's base fee in wei. Later ones follow EIP-1559. */
  baseFee?: bigint;
  /** If it is set, the chain does not support EIP-1559 and has this gas price in wei. */
  legacyGasPrice?: bigint;
  /**
   * What each transaction costs in wei in addition to its gas, as on Optimism. The node refuses a transaction
   * that the balance does not cover, but does not charge this fee.
   */
  dataFee?: bigint;
  /** Runs once, before the first request to the node. */
  prepare?(node: Anvil): Promise<void>;
}

/** The EVM nodes of one `World`, which a reset replaces. Each starts at its first use. */
export class Anvils {
  private readonly nodes = new Map<string, Promise<Anvil>>();
  private readonly processes: ChildProcess[] = [];
  private isStopped = false;

  constructor(private readonly clock: Clock) {}

  /** Returns the node with this name, and starts it with these options at the first call. */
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
    if (this.isStopped) throw new Error('The sandbox was stopped or reset');
    const child = launch(options, this.clock.now());
    this.processes.push(child);
    const node = new Anvil(await portOf(child), this.clock, options.dataFee);
    if (options.dataFee) await node.createGasPriceOracle(options.dataFee);
    await options.prepare?.(node);
    return node;
  }
}

const GAS_PRICE_ORACLE = '0x420000000000000000000000000000000000000f';

/** A nonce that no world has used. It starts with the current time, so it is also new after a restart. */
let unusedNonce = Date.now();

/** A transaction may stay in the pool for ever, so `waitUntilMined` gives up after this many polls. */
const MAX_MINING_POLLS = 2000;

/** A real EVM node. It mines every transaction at once. */
export class Anvil {
  readonly provider = new UnreliableProvider((request) =>
    this.post({ jsonrpc: '2.0', ...request }),
  );

  constructor(
    private readonly port: number,
    private readonly clock: Clock,
    private readonly dataFee = 0n,
  ) {}

  /** Places the contract that tells wallets the data fee. Its code returns the same number at every call. */
  async createGasPriceOracle(fee: bigint): Promise<void> {
    const number = fee.toString(16).padStart(64, '0');
    await this.call('anvil_setCode', GAS_PRICE_ORACLE, `0x7f${number}60005260206000f3`);
  }

  /** Calls any JSON-RPC method, anvil's own included: `call('anvil_setBalance', address, '0x10')`. */
  async call<Result = string>(method: string, ...params: unknown[]): Promise<Result> {
    const response = await this.post({ jsonrpc: '2.0', id: 1, method, params });
    const { result, error } = response as { result: Result; error?: { message: string } };
    if (error) throw new Error(`${method}: ${error.message}`);
    if (/^eth_send/.test(method)) await this.waitUntilMined();
    return result;
  }

  /**
   * Responds to a wallet's request or batch. Like a public node, it cannot sign and lacks anvil's own
   * methods.
   */
  async serve(body: unknown): Promise<unknown> {
    if (Array.isArray(body)) return Promise.all(body.map((entry) => this.serve(entry)));
    const { id = null, method = '' } = (body ?? {}) as { id?: unknown; method?: string };
    if (!/^(eth|net|web3)_/.test(method) || /^eth_(sign|send(?!Raw))/.test(method)) {
      const message = `the method ${method} does not exist/is not available`;
      return { jsonrpc: '2.0', id, error: { code: -32601, message } };
    }
    const { params } = body as { params?: unknown[] };
    const outdatedResponse = await this.provider.respond({ id, method, params });
    if (outdatedResponse) return outdatedResponse;
    if (method !== 'eth_sendRawTransaction') return withPublicError(await this.post(body));
    await this.followClock();
    if (this.dataFee && !(await this.isAffordable(String(params?.[0])))) {
      const message = 'insufficient funds for gas * price + value';
      return { jsonrpc: '2.0', id, error: { code: -32000, message } };
    }
    const response = await this.post(body);
    await this.waitUntilMined();
    return response;
  }

  /** Tells whether the sender's balance covers a signed transaction with its data fee. */
  private async isAffordable(raw: string): Promise<boolean> {
    const { Transaction } = await import('ethers');
    const { from, value, gasLimit, gasPrice, maxFeePerGas } = Transaction.from(raw);
    const price = maxFeePerGas ?? gasPrice ?? 0n;
    const balance = BigInt(await this.call('eth_getBalance', from, 'latest'));
    return value + gasLimit * price + this.dataFee <= balance;
  }

  /** Waits until no transaction is pending. anvil responds before it mines, which would make tests flaky. */
  private async waitUntilMined(): Promise<void> {
    const hasPending = async () =>
      (await this.call<boolean>('anvil_getAutomine')) &&
      Number((await this.call<{ pending: string }>('txpool_status')).pending) > 0;
    for (let polls = 0; polls < MAX_MINING_POLLS && (await hasPending()); polls++) {
      await setTimeout(2);
    }
  }

  /**
   * Gives accounts nonces that no earlier world has used. An app that stays open during a reset
   * remembers its transactions by their nonces, and would confuse new ones with them.
   */
  async giveUnusedNonces(addresses: string[]): Promise<void> {
    unusedNonce += 1000;
    for (const address of addresses) {
      await this.call('anvil_setNonce', address, `0x${unusedNonce.toString(16)}`);
    }
  }

  /** Sets the node's clock to the sandbox's time. */
  async followClock(): Promise<void> {
    await this.call('evm_setTime', toSeconds(this.clock.now()));
  }

  // This does not use `fetch`, which applies the rules for web pages in tests that imitate a browser.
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

/** Replaces anvil's error for too little gas with the error of public nodes. */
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

/** Runs the node until the input of the shell closes. That also happens when this process is killed. */
const RUN_UNTIL_INPUT_CLOSES = '"$@" & exec >&- 2>&-; read _; kill -9 $!; wait';

function launch(options: AnvilOptions, now: number): ChildProcess {
  const { chainId, genesisTime = now, baseFee, legacyGasPrice } = options;
  const flags = {
    port: 0,
    accounts: 0,
    threads: 1,
    // Otherwise anvil writes the older states to the disk, and leaves them there when it is killed.
    'prune-history': 1000,
    'chain-id': chainId,
    timestamp: toSeconds(genesisTime),
    ...(baseFee !== undefined && { 'base-fee': baseFee }),
    ...(legacyGasPrice !== undefined && { hardfork: 'berlin', 'gas-price': legacyGasPrice }),
  };
  const args = Object.entries(flags).flatMap(([name, value]) => [`--${name}`, String(value)]);
  return spawn('sh', ['-c', RUN_UNTIL_INPUT_CLOSES, 'sh', binaryPath(), ...args]);
}

/** Returns the path of anvil's binary. The package's own command would leave it running when killed. */
function binaryPath(): string {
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
      // The output must still be read. Otherwise the node would stop when the buffer for its log is
      // full.
      child.stdout?.off('data', read).resume();
      resolve(Number(port));
    };
    child.on('error', reject).stderr?.on('data', read);
    child.stdout?.on('data', read).on('end', () => reject(new Error(`anvil ended: ${output}`)));
  });
}
