import { getErrorMessage } from '@/lib/errors';
import type { NetworkStatus } from '@/platform/device/network';
import type { LinkCallbackFields, LinkSessionRecord } from '@/types/signingRequests';
import type { NorvixLinkSessionManager } from './linkSessionManager';

type CreateManager = () => Promise<NorvixLinkSessionManager | undefined>;

/** Holds the link-session manager of the current account, and connects it while the device is online. */
class SessionManager {
  instance?: NorvixLinkSessionManager;
  /** The last network status of the device. */
  currentNetInfo?: NetworkStatus;
  /** Resolves when the manager is built. It is absent while none is being built. */
  private building?: Promise<void>;

  get isInit(): boolean {
    return this.instance !== undefined;
  }

  get isConnected(): boolean | undefined {
    return this.currentNetInfo && Boolean(this.currentNetInfo.isConnected);
  }

  async init(instance: NorvixLinkSessionManager): Promise<void> {
    this.instance = instance;
    await this.connect();
  }

  async connect(): Promise<void> {
    this.instance?.connect();
  }

  async disconnect(): Promise<void> {
    this.instance?.disconnect();
  }

  onNetworkStateChange(status: NetworkStatus, createManager: CreateManager): void {
    const wasConnected = Boolean(this.isConnected);
    this.currentNetInfo = status;
    if (Boolean(this.isConnected) === wasConnected) return;
    if (!this.isConnected) this.disconnect();
    else if (this.isInit) this.connect();
    else this.building ??= this.build(createManager);
  }

  /**
   * Must be called when the app returns from the background, where a socket can be closed without an event.
   * If the socket is waiting for its next retry, this connects at once.
   */
  reconnect(): void {
    if (!this.isConnected) return;
    this.disconnect();
    this.connect();
  }

  /**
   * Must be called when the user leaves the account. The next network status then builds the manager of the
   * next account.
   */
  resetSessionManager(): void {
    this.disconnect();
    this.instance = undefined;
    this.currentNetInfo = undefined;
    this.building = undefined;
  }

  /** Returns what the site needs to send requests, or undefined if it could not be linked. */
  async addSession(session: LinkSessionRecord): Promise<LinkCallbackFields | undefined> {
    try {
      await this.building;
      return await this.instance?.addSession(session);
    } catch (error) {
      debug.error('The site was not linked', getErrorMessage(error));
      return undefined;
    }
  }

  private build(createManager: CreateManager): Promise<void> {
    const building = createManager()
      .then(async (manager) => {
        // The user may have left the account meanwhile.
        if (!manager || this.building !== building) return;
        await this.init(manager);
        if (!this.isConnected) await this.disconnect();
      })
      .catch((error) => debug.error('Linked sites cannot reach the wallet', getErrorMessage(error)))
      .finally(() => {
        if (this.building === building) this.building = undefined;
      });
    return building;
  }
}

export const sessionManagerService = new SessionManager();
