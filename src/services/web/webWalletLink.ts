import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { getErrorMessage } from '@/lib/errors';
import { settings } from '@/settings/settings';
import { APP_NAME, LINKER, type WalletType } from '@/types/contractNames';
import { EStoreKeys } from '@/types/storeKeys';
import { norvixWebConstants } from './norvixWebConstants';

/** Names are objects of the kit that print themselves. */
interface LinkAuth {
  actor: { toString(): string };
  permission: { toString(): string };
}

/** An outside wallet that lets the user sign in and signs transactions. */
export interface LinkSession {
  auth?: LinkAuth;
  link: { walletType: string };
  transact(
    request: { transaction: { actions: unknown[] } },
    options: { broadcast: boolean },
  ): Promise<unknown>;
}

interface WalletLink {
  removeSession(requester: string, auth: LinkAuth | undefined, chainId: string): Promise<unknown>;
}

interface LinkRequest {
  linkOptions: { endpoints: string[]; chainId: string; restoreSession: boolean; testUrl?: string };
  transportOptions: { requestAccount: string; requestStatus: boolean };
  selectorOptions: {
    appName: string;
    walletType?: string;
    enabledWalletTypes?: readonly WalletType[];
  };
}

/** The kit's way in: it lets the user choose a wallet, or restores the session with one. */
export type ConnectWallet = (
  request: LinkRequest,
) => Promise<{ link?: WalletLink; session?: LinkSession; error?: unknown }>;

let connectWallet: ConnectWallet | undefined;

/** No sign-in kit is part of this build: every sign-in ends with "No Session". */
export function connectSignInKit(kit: ConnectWallet | undefined): void {
  connectWallet = kit;
}

/** The browser build's link to an outside wallet. */
class WebWalletLink {
  private link?: WalletLink;
  private session?: LinkSession;

  /** Without a kit there can be no session to restore. */
  get hasKit(): boolean {
    return connectWallet !== undefined;
  }

  async login({
    enabledWalletTypes,
  }: {
    enabledWalletTypes?: readonly WalletType[];
  }): Promise<LinkSession> {
    await this.createLink({ enabledWalletTypes });
    const { auth } = this.currentSession();
    // The session itself can hold the key that it signs its requests with.
    debug.log('Session', String(auth?.actor), String(auth?.permission));
    return this.currentSession();
  }

  async reconnect(walletType?: string): Promise<LinkSession> {
    if (!this.session) await this.createLink({ walletType });
    return this.currentSession();
  }

  async transact(actions: unknown[], broadcast: boolean, walletType?: string): Promise<unknown> {
    const session = await this.reconnect(walletType);
    return session.transact({ transaction: { actions } }, { broadcast });
  }

  async logout(): Promise<void> {
    const { link, session } = this;
    this.link = undefined;
    this.session = undefined;
    try {
      if (session) await link?.removeSession(LINKER, session.auth, norvixWebConstants.CHAIN_ID);
    } catch (error) {
      // The user leaves, whether the other wallet can be told or not.
      debug.error('Error while removing the session', getErrorMessage(error));
    }
    await AsyncWrapperStorage.removeItem(EStoreKeys.NorvixStorageUserAuth);
  }

  private currentSession(): LinkSession {
    if (!this.session) throw new Error('No Session');
    return this.session;
  }

  private async createLink(selection: {
    walletType?: string;
    enabledWalletTypes?: readonly WalletType[];
  }): Promise<void> {
    const { relyingPartyId } = settings.web;
    const answer = await connectWallet?.({
      linkOptions: {
        endpoints: norvixWebConstants.ENDPOINTS,
        chainId: norvixWebConstants.CHAIN_ID,
        restoreSession: Boolean(selection.walletType),
        testUrl: relyingPartyId ? `https://${relyingPartyId}` : undefined,
      },
      transportOptions: { requestAccount: LINKER, requestStatus: false },
      selectorOptions: { appName: APP_NAME, ...selection },
    });
    if (answer?.error) {
      debug.error('Error create link', getErrorMessage(answer.error));
      return;
    }
    this.link = answer?.link;
    this.session = answer?.session;
  }
}

export const webWalletLink = new WebWalletLink();
