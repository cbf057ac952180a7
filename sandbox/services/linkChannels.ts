import type { WebSocket } from 'ws';

// A frame begins with two marker bytes, its type and its sequence number. A ping can contain a message.
const MARKER = 0x42;
const PING = 0x01;
const ACKNOWLEDGEMENT = 0x02;

/** Keeps each message until it has been fetched or a listener has acknowledged it. */
class Channel {
  private readonly messages: Uint8Array[] = [];
  private readonly listeners = new Set<(message: Uint8Array) => void>();

  post(message: Uint8Array): void {
    this.messages.push(message);
    for (const deliver of this.listeners) deliver(message);
  }

  take = (): Uint8Array | undefined => this.messages.shift();

  listen(socket: WebSocket): void {
    const sentMessages = new Map<number | undefined, Uint8Array>();
    let sequence = 0;
    const deliver = (message: Uint8Array) => {
      sequence = (sequence + 1) % 256;
      sentMessages.set(sequence, message);
      socket.send(Buffer.concat([Uint8Array.of(MARKER, MARKER, PING, sequence), message]));
    };
    socket.on('message', (frame: Buffer) => {
      if (frame[0] !== MARKER || frame[1] !== MARKER || frame[2] !== ACKNOWLEDGEMENT) return;
      const index = this.messages.indexOf(sentMessages.get(frame[3]) as Uint8Array);
      if (index >= 0) this.messages.splice(index, 1);
    });
    socket.on('close', () => this.listeners.delete(deliver));
    this.listeners.add(deliver);
    this.messages.forEach(deliver);
  }
}

/** The channels over which sites and wallets exchange the messages of link sessions. */
export class LinkChannels {
  private readonly channels = new Map<string, Channel>();

  at(path: string): Channel {
    const channel = this.channels.get(path) ?? new Channel();
    this.channels.set(path, channel);
    return channel;
  }
}
