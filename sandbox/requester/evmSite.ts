import { randomUUID } from 'node:crypto';
import { SignClient } from '@walletconnect/sign-client';
import { hexlify, Transaction, toUtf8Bytes, verifyMessage, verifyTypedData } from 'ethers';
import settings from '../../settings/sandbox.json';

export const BAKERY_ORIGIN = 'https://bakery.example';

type Client = Awaited<ReturnType<typeof SignClient.init>>;
type Options = NonNullable<Parameters<typeof SignClient.init>[0]>;

export interface SiteOptions {
  /** The name, URL and icons that the site claims to have. */
  metadata?: Partial<NonNullable<Options['metadata']>>;
  /** The origin that the verify service sees; null if the site does not use that service. */
  seenOrigin?: string | null;
  /** Fields that replace those in the site's session proposals, to simulate a dishonest site. */
  forged?: object;
}

const METHODS = [
  'personal_sign',
  'eth_sign',
  'eth_signTypedData',
  'eth_signTypedData_v4',
  'eth_signTransaction',
  'eth_sendTransaction',
  'wallet_switchEthereumChain',
];

/** A site that uses the real client library of WalletConnect and verifies signatures. */
export class EvmSite {
  /** The chain id that the wallet reported last. */
  chainId = 1;
  /** The events that the wallet has sent: "chainChanged 10", "disconnected". */
  readonly events: string[] = [];
  onEvent?: (event: string) => void;

  private constructor(private readonly client: Client) {
    const addEvent = (event: string) => {
      this.events.push(event);
      this.onEvent?.(event);
    };
    client.on('session_event', ({ params: { event } }) => {
      if (event.name === 'chainChanged') this.chainId = event.data;
      addEvent(`${event.name} ${event.data}`);
    });
    client.on('session_delete', () => addEvent('disconnected'));
  }

  /** Opens a site. `sandbox` is the sandbox's origin. The caller must close the site. */
  static async open(
    sandbox: string,
    { metadata, seenOrigin, forged }: SiteOptions = {},
  ): Promise<EvmSite> {
    const icons = [`${sandbox}/images/logos/bakery.png`];
    const allMetadata = {
      name: "Carol's Bakery",
      description: '',
      url: BAKERY_ORIGIN,
      icons,
      ...metadata,
    };
    const client = await SignClient.init({
      projectId: settings.walletConnect.projectId,
      relayUrl: `${sandbox.replace('http', 'ws')}/relay`,
      metadata: allMetadata,
      storage: memoryStorage(),
      // Clients with the same prefix would share one connection.
      customStoragePrefix: randomUUID(),
      telemetryEnabled: false,
      logger: 'silent',
    });
    const { crypto } = client.core;
    const encode = crypto.encode.bind(crypto);
    crypto.encode = (topic, payload, options) =>
      encode(
        topic,
        'method' in payload && payload.method === 'wc_sessionPropose'
          ? { ...payload, params: { ...payload.params, ...forged } }
          : payload,
        options,
      );
    client.core.verify.register = async (ids) => {
      if (seenOrigin === null) return '';
      const query = new URLSearchParams({ ...ids, origin: seenOrigin ?? allMetadata.url });
      return (await (await fetch(`${sandbox}/verify/v3/attestation?${query}`)).json()).attestation;
    };
    return new EvmSite(client);
  }

  async close(): Promise<void> {
    const { heartbeat, relayer } = this.client.core;
    heartbeat.stop();
    await relayer.transportClose();
  }

  get session() {
    return this.client.session.getAll().at(-1);
  }

  get address(): string | undefined {
    return this.session?.namespaces.eip155?.accounts[0]?.split(':')[2];
  }

  /**
   * Proposes a session, by default for Ethereum, Optimism and Tavro's C-Chain. `uri` is the content of
   * the QR code, `link` opens the app, and `approval` settles with the wallet's response.
   */
  async propose(chainIds = [1, 10, 381931], pairingTopic?: string) {
    const chains = chainIds.map((id) => `eip155:${id}`);
    const events = ['chainChanged', 'accountsChanged'];
    const { uri = '', approval } = await this.client.connect({
      pairingTopic,
      optionalNamespaces: { eip155: { chains, methods: METHODS, events } },
    });
    const link = `norvix://wc?uri=${encodeURIComponent(uri)}`;
    return { uri, link, approval: withHandledRejection(approval()) };
  }

  request<Result = string>(method: string, params: unknown, chainId = this.chainId) {
    const request = { method, params };
    return withHandledRejection(
      this.client.request<Result>({ topic: this.topic, chainId: `eip155:${chainId}`, request }),
    );
  }

  /** Returns the address that has signed the message. */
  signMessage(text: string): Promise<string> {
    const signing = this.request('personal_sign', [hexlify(toUtf8Bytes(text)), this.address]);
    return withHandledRejection(signing.then((signature) => verifyMessage(text, signature)));
  }

  /** Returns the address that has signed the data. */
  signTypedData(data: ReturnType<EvmSite['permit']>): Promise<string> {
    const signing = this.request('eth_signTypedData_v4', [this.address, JSON.stringify(data)]);
    const { domain, types, message } = data;
    return withHandledRejection(
      signing.then((signature) => verifyTypedData(domain, types, message, signature)),
    );
  }

  signTransaction(fields: object): Promise<Transaction> {
    const signing = this.request('eth_signTransaction', [{ from: this.address, ...fields }]);
    return withHandledRejection(signing.then((raw) => Transaction.from(raw)));
  }

  /** Returns the transaction's hash. */
  sendTransaction = (fields: object) =>
    this.request('eth_sendTransaction', [{ from: this.address, ...fields }]);

  switchChain = (chainId: number) =>
    this.request<null>('wallet_switchEthereumChain', [{ chainId: `0x${chainId.toString(16)}` }]);

  disconnect = () =>
    this.client.disconnect({ topic: this.topic, reason: { code: 6000, message: 'Goodbye.' } });

  /** Returns typed data (a permit) that allows `spender` to take up to `value` of a token. */
  permit(token: string, spender: string, value: string) {
    const fields = { owner: 'address', spender: 'address', value: 'uint256', deadline: 'uint256' };
    return {
      domain: { name: 'USD Coin', chainId: this.chainId, verifyingContract: token },
      types: { Permit: Object.entries(fields).map(([name, type]) => ({ name, type })) },
      primaryType: 'Permit',
      message: { owner: this.address, spender, value, deadline: 2_000_000_000 },
    };
  }

  private get topic(): string {
    if (!this.session) throw new Error('No wallet is connected.');
    return this.session.topic;
  }
}

/** Prevents an unhandled rejection if the wallet refuses before the caller awaits the response. */
function withHandledRejection<Result>(response: Promise<Result>): Promise<Result> {
  response.catch(() => {});
  return response;
}

function memoryStorage(): Options['storage'] {
  const items = new Map();
  return {
    getKeys: async () => [...items.keys()],
    getEntries: async () => [...items],
    getItem: async (key) => items.get(key),
    setItem: async (key, value) => void items.set(key, value),
    removeItem: async (key) => void items.delete(key),
  };
}
