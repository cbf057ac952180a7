import { Reply } from '../reply';
import type { Service } from '../service';

/**
 * Carries the messages of link sessions. Anybody can post to a channel, fetch from it or listen to it,
 * but the messages are encrypted.
 */
export const linkService: Service = {
  name: 'links',
  handle({ method, path, bytes, world }) {
    const channel = world.links.at(path);
    if (method === 'POST') {
      channel.post(bytes);
      return new Reply(202, 'Ok', 'text/plain');
    }
    const message = channel.take();
    return new Reply(message ? 200 : 204, message ?? '', 'application/octet-stream');
  },
  connect(socket, { path, query, world }) {
    if (query.get('v') === '2') world.links.at(path).listen(socket);
    else socket.close(4000, 'Unknown version');
  },
};
