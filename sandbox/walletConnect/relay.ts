import type { WebSocket } from 'ws';

/** Clients in Node cut a line that has been silent for 35 seconds. */
const PING_EVERY = 15_000;
const FIVE_MINUTES = 300;
const TAGS = { proposal: 1100, approval: 1101, settlement: 1102 };

interface Publication {
  topic: string;
  message: string;
  /** Seconds. */
  ttl: number;
  tag: number;
  attestation?: string;
}

interface Mail extends Publication {
  publishedAt: number;
  /** Clients that need it no more: its sender, and those who have confirmed it. */
  done: Set<Client>;
}

/** Known by its key, so that its subscriptions and its mail outlast a broken line. */
class Client {
  readonly topics = new Set<string>();
  socket?: WebSocket;
  /** What was pushed on this line, by the id of the push. */
  readonly pushed = new Map<number, Mail>();
}

const subscriptionId = (topic: string) => topic.slice(0, 32);

/** Carries sealed messages between sites and wallets, and keeps them for whoever is away. */
export class Relay {
  private readonly clients = new Map<string, Client>();
  private mail: Mail[] = [];
  private lastId = Date.now() * 1000;

  connect(clientId: string, socket: WebSocket): void {
    const client = this.clients.get(clientId) ?? new Client();
    this.clients.set(clientId, client);
    client.socket = socket;
    client.topics.clear();
    client.pushed.clear();
    const pings = setInterval(() => socket.ping(), PING_EVERY);
    socket.on('close', () => clearInterval(pings));
    socket.on('message', (frame) => {
      const { id, method, params } = JSON.parse(String(frame));
      if (!method) return void client.pushed.get(id)?.done.add(client);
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

    // These two also subscribe their sender, who would hear nothing more otherwise.
    wc_proposeSession: (
      client,
      params: { pairingTopic: string; sessionProposal: string; attestation?: string },
    ) => {
      const { pairingTopic: topic, sessionProposal: message, attestation } = params;
      this.subscribe(client, topic);
      const tag = TAGS.proposal;
      return this.publish(client, { topic, message, attestation, tag, ttl: FIVE_MINUTES });
    },
    wc_approveSession: (
      client,
      params: Record<
        'pairingTopic' | 'sessionTopic' | 'sessionProposalResponse' | 'sessionSettlementRequest',
        string
      >,
    ) => {
      const publish = (topic: string, message: string, tag: number) =>
        this.publish(client, { topic, message, tag, ttl: FIVE_MINUTES });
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
    this.mail.push({ ...publication, publishedAt: Date.now(), done: new Set([sender]) });
    return true;
  }

  /** Nothing goes back to its sender, or twice over one line. */
  private deliver(): void {
    this.mail = this.mail.filter(({ publishedAt, ttl }) => Date.now() < publishedAt + ttl * 1000);
    for (const client of this.clients.values()) {
      const pushed = new Set(client.pushed.values());
      for (const mail of this.mail) {
        if (client.topics.has(mail.topic) && !mail.done.has(client) && !pushed.has(mail)) {
          this.push(client, mail);
        }
      }
    }
  }

  private push(client: Client, mail: Mail): void {
    const { topic, message, tag, publishedAt, attestation } = mail;
    const data = { topic, message, tag, publishedAt, attestation: attestation ?? '' };
    const id = ++this.lastId;
    client.pushed.set(id, mail);
    const params = { id: subscriptionId(topic), data };
    client.socket?.send(JSON.stringify({ id, jsonrpc: '2.0', method: 'irn_subscription', params }));
  }
}
