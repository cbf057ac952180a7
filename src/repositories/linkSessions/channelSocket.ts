export type SocketEventType = 'oncreate' | 'onopen' | 'onping' | 'onmessage' | 'onclose';

interface Listener {
  onMessage(data: Uint8Array): void;
  /** `event` is what can be told of it: never a message itself. */
  onEvent(type: SocketEventType, event: object): void;
}

// Frames of the link service: two marks, a type, a sequence number, and after a ping maybe a message.
const MARK = 0x42;
const PING = 0x01;
const ACKNOWLEDGEMENT = 0x02;
const HEADER_LENGTH = 4;

/** Milliseconds until the next try, doubled after each one that fails. */
const FIRST_RETRY = 500;
const LONGEST_RETRY = 30_000;

/** Listens to a channel of a link service, through all interruptions, until the result is called. */
export function listenToChannel(url: string, { onMessage, onEvent }: Listener): () => void {
  let socket: WebSocket | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let delay = FIRST_RETRY;

  function receive(frame: Uint8Array): void {
    const isPing = frame[0] === MARK && frame[1] === MARK && frame[2] === PING;
    if (isPing) socket?.send(Uint8Array.of(MARK, MARK, ACKNOWLEDGEMENT, frame[3] ?? 0));
    const message = isPing ? frame.subarray(HEADER_LENGTH) : frame;
    onEvent(message.length > 0 ? 'onmessage' : 'onping', { bytes: message.length });
    if (message.length > 0) onMessage(message);
  }

  function open(): void {
    socket = new WebSocket(`${url}?v=2`);
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => {
      delay = FIRST_RETRY;
      onEvent('onopen', { url });
    };
    socket.onmessage = ({ data }) => {
      if (typeof data !== 'string') receive(new Uint8Array(data));
    };
    socket.onclose = ({ code, reason }) => {
      timer = setTimeout(open, delay);
      delay = Math.min(delay * 2, LONGEST_RETRY);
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
