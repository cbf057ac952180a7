import type { WebSocket } from 'ws';

/** Clients in Node close a connection that has been silent for 35 seconds. */
const PING_INTERVAL_MS = 15_000;
const MESSAGE_TTL_S = 300;
const TAGS = { proposal: 1100, approval: 1101, settlement: 1102 };

interface Publication {
  topic: string;
  message: string;
  /** How long the relay keeps the message, in seconds. */
  ttl: number;
  tag: number;
  attestation?: string;
}

interface StoredMessage extends Publication {
  publishedAt: number;
  /** The clients that must not receive the message (again): its sender and those that have confirmed it. */
  excluded: Set<Client>;
}

/** A site or a wallet. It is identified by its key, so it receives its messages after a lost connection. */
class Client {
  readonly topics = new Set<string>();
  socket?: WebSocket;
  /** The messages that were sent over the current connection, by the id of the request with the message. */
  readonly pushed = new Map<number, StoredMessage>();
}

const subscriptionId = (topic: string) => topic.slice(0, 32);

/** Carries encrypted messages between sites and wallets, and keeps them for clients that are offline. */
export class Relay {
  private readonly clients = new Map<string, Client>();
  private messages: StoredMessage[] = [];
  private lastId = Date.now() * 1000;

  connect(clientId: string, socket: WebSocket): void {
    const client = this.clients.get(clientId) ?? new Client();
    this.clients.set(clientId, client);
    client.socket = socket;
    client.topics.clear();
    client.pushed.clear();
    const pings = setInterval(() => socket.ping(), PING_INTERVAL_MS);
    socket.on('close', () => clearInterval(pings));
    socket.on('message', (frame) => {
      const { id, method, params } = JSON.parse(String(frame));
      if (!method) {
        // The client has responded to a message, and so confirmed it.
        client.pushed.get(id)?.excluded.add(client);
        return;
      }
      const result = this.methods[method]?.(client, params as never);
      const error = { code: -32601, message: `No such method: ${method}` };
      socket.send(JSON.stringify({ id, jsonrpc: '2.0', ...(result ? { result } : { error }) }));
      this.deliver();
    });
  }

  private readonly methods: Record<string, (client: Client, params: never) => unknown> = {
    irn_subscribe: (client, { topic }: { topic: string }) => this.subscribe(client, topic),
    irn_batchSubscribe: (client, { topics }: { topics: string[] }) =>
      topics.map((topic) => this.subscribe(client, topic)),
    irn_unsubscribe(client, { topic }: { topic: string }) {
      client.topics.delete(topic);
      return true;
    },
    irn_publish: (client, publication: Publication) => this.publish(client, publication),

    // The next two methods also subscribe the sender. It would not receive the responses otherwise.
    wc_proposeSession: (
      client,
      params: { pairingTopic: string; sessionProposal: string; attestation?: string },
    ) => {
      const { pairingTopic: topic, sessionProposal: message, attestation } = params;
      this.subscribe(client, topic);
      const tag = TAGS.proposal;
      return this.publish(client, { topic, message, attestation, tag, ttl: MESSAGE_TTL_S });
    },
    wc_approveSession: (
      client,
      params: Record<
        'pairingTopic' | 'sessionTopic' | 'sessionProposalResponse' | 'sessionSettlementRequest',
        string
      >,
    ) => {
      const publish = (topic: string, message: string, tag: number) =>
        this.publish(client, { topic, message, tag, ttl: MESSAGE_TTL_S });
      this.subscribe(client, params.sessionTopic);
      publish(params.pairingTopic, params.sessionProposalResponse, TAGS.approval);
      return publish(params.sessionTopic, params.sessionSettlementRequest, TAGS.settlement);
    },
  };

  private subscribe(client: Client, topic: string): string {
    client.topics.add(topic);
    return subscriptionId(topic);
  }

  private publish(sender: Client, publication: Publication): true {
    this.messages.push({ ...publication, publishedAt: Date.now(), excluded: new Set([sender]) });
    return true;
  }

  /** Sends the stored messages, but none to its own sender, and none twice over one connection. */
  private deliver(): void {
    this.messages = this.messages.filter(
      ({ publishedAt, ttl }) => Date.now() < publishedAt + ttl * 1000,
    );
    for (const client of this.clients.values()) {
      const pushed = new Set(client.pushed.values());
      for (const message of this.messages) {
        const isSubscribed = client.topics.has(message.topic);
        if (isSubscribed && !message.excluded.has(client) && !pushed.has(message)) {
          this.push(client, message);
        }
      }
    }
  }

  private push(client: Client, stored: StoredMessage): void {
    const { topic, message, tag, publishedAt, attestation } = stored;
    const data = { topic, message, tag, publishedAt, attestation: attestation ?? '' };
    const id = ++this.lastId;
    client.pushed.set(id, stored);
    const params = { id: subscriptionId(topic), data };
    client.socket?.send(JSON.stringify({ id, jsonrpc: '2.0', method: 'irn_subscription', params }));
  }
}
