import { getErrorMessage } from '@/lib/errors';
import type { NetworkStatus } from '@/platform/network';
import type { LinkCallbackFields, LinkSessionRecord } from '@/types/signingRequests';
import type { NorvixLinkSessionManager } from './linkSessionManager';

type CreateManager = () => Promise<NorvixLinkSessionManager | undefined>;

/** Holds the link-session manager of the current account, and connects it while the device is online. */
class SessionManager {
  /** Building one reads the secure storage. */
  private manager?: Promise<NorvixLinkSessionManager | undefined>;
  private isConnected = false;

  onNetworkStateChange({ isConnected }: NetworkStatus, createManager: CreateManager): void {
    if (Boolean(isConnected) === this.isConnected) return;
    this.isConnected = Boolean(isConnected);
    if (isConnected) this.manager ??= this.build(createManager);
    this.manager?.then((manager) => (isConnected ? manager?.connect() : manager?.disconnect()));
  }

  /** A socket may have died unnoticed while the app slept, or be waiting for its next try. */
  reconnect(): void {
    if (!this.isConnected) return;
    this.manager?.then((manager) => {
      manager?.disconnect();
      manager?.connect();
    });
  }

  /** When the account is left. The next report of a connection builds the manager of the next one. */
  resetSessionManager(): void {
    this.manager?.then((manager) => manager?.disconnect());
    this.manager = undefined;
    this.isConnected = false;
  }

  /** What the site needs for its later requests; nothing if it could not be linked. */
  async addSession(session: LinkSessionRecord): Promise<LinkCallbackFields | undefined> {
    try {
      return await (await this.manager)?.addSession(session);
    } catch (error) {
      debug.error('The site was not linked', getErrorMessage(error));
      return undefined;
    }
  }

  private build(createManager: CreateManager) {
    const building = createManager().catch((error) => {
      debug.error('Linked sites cannot reach the wallet', getErrorMessage(error));
      if (this.manager === building) this.manager = undefined;
      return undefined;
    });
    return building;
  }
}

export const sessionManagerService = new SessionManager();
