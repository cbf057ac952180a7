import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { getErrorMessage } from '@/lib/errors';
import { settings } from '@/settings/settings';
import { APP_NAME } from '@/types/appNames';
import { LINKER, type WalletType } from '@/types/contractNames';
import { EStoreKeys } from '@/types/storeKeys';
import { norvixWebConstants } from './norvixWebConstants';

/** The account of a session. The sign-in kit represents names as objects. */
interface LinkAuth {
  actor: { toString(): string };
  permission: { toString(): string };
}

/** A session with another wallet, in which the user has logged in and which signs transactions. */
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

/**
 * The entry function of the sign-in kit, a library that connects other wallets. It lets the user choose
 * one, or restores an earlier session.
 */
export type ConnectWallet = (
  request: LinkRequest,
) => Promise<{ link?: WalletLink; session?: LinkSession; error?: unknown }>;

let connectWallet: ConnectWallet | undefined;

/** Sets the sign-in kit. No build contains one, so every log-in through another wallet fails. */
export function connectSignInKit(kit: ConnectWallet | undefined): void {
  connectWallet = kit;
}

/** Connects the browser build to another wallet. */
class WebWalletLink {
  private link?: WalletLink;
  private session?: LinkSession;

  /** Tells whether the build contains a sign-in kit. Without one no session can be restored. */
  get hasSignInKit(): boolean {
    return connectWallet !== undefined;
  }

  async login({
    enabledWalletTypes,
  }: {
    enabledWalletTypes?: readonly WalletType[];
  }): Promise<LinkSession> {
    await this.createLink({ enabledWalletTypes });
    const { auth } = this.currentSession();
    // Only these two fields are logged, since the session can contain the key that signs its
    // requests.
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
      // The user is logged out even if the other wallet does not respond.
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
    const result = await connectWallet?.({
      linkOptions: {
        endpoints: norvixWebConstants.ENDPOINTS,
        chainId: norvixWebConstants.CHAIN_ID,
        restoreSession: Boolean(selection.walletType),
        testUrl: relyingPartyId ? `https://${relyingPartyId}` : undefined,
      },
      transportOptions: { requestAccount: LINKER, requestStatus: false },
      selectorOptions: { appName: APP_NAME, ...selection },
    });
    if (result?.error) {
      debug.error('Error create link', getErrorMessage(result.error));
      return;
    }
    this.link = result?.link;
    this.session = result?.session;
  }
}

export const webWalletLink = new WebWalletLink();
