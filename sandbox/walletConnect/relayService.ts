import type { Service } from '../service';

export const relayService: Service = {
  name: 'relay',
  handle: () => undefined,
  connect(socket, { query, world }) {
    // "auth" is a token that the client has signed. Its issuer is the client's public key.
    const claims = query.get('auth')?.split('.')[1];
    if (!claims || !query.get('projectId')) return socket.close(3000, 'Unauthorized');
    world.relay.connect(JSON.parse(Buffer.from(claims, 'base64url').toString()).iss, socket);
  },
};
