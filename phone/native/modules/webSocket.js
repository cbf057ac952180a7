const { Buffer } = require('node:buffer');
const { WebSocket } = require('ws');
const { emitDeviceEvent, turboModule } = require('../fakes');

const sockets = new Map();
host.onStop(() => {
  for (const socket of sockets.values()) socket.terminate();
});

turboModule('WebSocketModule', {
  connect(url, _protocols, _options, id) {
    if (!host.isSandbox(url)) return host.report(`A socket to an outside host: ${url}`);
    const socket = new WebSocket(url);
    sockets.set(id, socket);
    const emit = (event, fields) => emitDeviceEvent(`websocket${event}`, { id, ...fields });
    socket.on('open', () => emit('Open', { protocol: '' }));
    socket.on('close', (code) => emit('Closed', { code, reason: '' }));
    socket.on('error', ({ message }) => emit('Failed', { message }));
    socket.on('message', (data, isBinary) =>
      emit('Message', {
        type: isBinary ? 'binary' : 'text',
        data: data.toString(isBinary ? 'base64' : 'utf8'),
      }),
    );
  },
  send: (text, id) => sockets.get(id)?.send(text),
  sendBinary: (base64, id) => sockets.get(id)?.send(Buffer.from(base64, 'base64')),
  close: (code, reason, id) => sockets.get(id)?.close(code, reason),
});

module.exports = {
  /** Ends all connections in such a way that the app does not notice it. */
  loseConnections() {
    for (const socket of sockets.values()) socket.removeAllListeners().terminate();
    sockets.clear();
  },
};
