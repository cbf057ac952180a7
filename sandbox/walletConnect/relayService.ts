import type { Service } from '../service';

export const relayService: Service = {
  name: 'relay',
  handle: () => undefined,
  connect(socket, { query, world }) {
    // The client signs this token, and its issuer is the client's public key.
    const claims = query.get('auth')?.split('.')[1];
    if (!claims || !query.get('projectId')) return socket.close(3000, 'Unauthorized');
    world.relay.connect(JSON.parse(Buffer.from(claims, 'base64url').toString()).iss, socket);
  },
};
