export type SocketEventType = 'oncreate' | 'onopen' | 'onping' | 'onmessage' | 'onclose';

interface Listener {
  onMessage(data: Uint8Array): void;
  /** `event` describes what happened. Messages are reported to `onMessage` only. */
  onEvent(type: SocketEventType, event: object): void;
}

// A ping of the link service has a header of two marker bytes, a type and a sequence number, which can be
// followed by a message. Any other frame is a message without a header.
const MARKER = 0x42;
const PING = 0x01;
const ACKNOWLEDGEMENT = 0x02;
const HEADER_LENGTH = 4;

/** The pause before the first retry in milliseconds. It doubles after each failure. */
const FIRST_RETRY_MS = 500;
const MAX_RETRY_MS = 30_000;

/**
 * Listens to a channel of a link service, and reconnects after interruptions until the returned function is
 * called.
 */
export function listenToChannel(url: string, { onMessage, onEvent }: Listener): () => void {
  let socket: WebSocket | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let delay = FIRST_RETRY_MS;

  function receive(frame: Uint8Array): void {
    const isPing = frame[0] === MARKER && frame[1] === MARKER && frame[2] === PING;
    if (isPing) socket?.send(Uint8Array.of(MARKER, MARKER, ACKNOWLEDGEMENT, frame[3] ?? 0));
    const message = isPing ? frame.subarray(HEADER_LENGTH) : frame;
    if (message.length > 0) onMessage(message);
    else onEvent('onping', { bytes: 0 });
  }

  function open(): void {
    socket = new WebSocket(`${url}?v=2`);
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => {
      delay = FIRST_RETRY_MS;
      onEvent('onopen', { url });
    };
    socket.onmessage = ({ data }) => {
      if (typeof data !== 'string') receive(new Uint8Array(data));
    };
    socket.onclose = ({ code, reason }) => {
      timer = setTimeout(open, delay);
      delay = Math.min(delay * 2, MAX_RETRY_MS);
      onEvent('onclose', { code, reason });
    };
    onEvent('oncreate', { url });
  }

  open();
  return () => {
    clearTimeout(timer);
    if (!socket) return;
    Object.assign(socket, { onopen: null, onmessage: null, onclose: null });
    socket.close();
  };
}
