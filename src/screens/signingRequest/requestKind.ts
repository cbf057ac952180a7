import type { EvmFeeQuote } from '@libs/evm/types';
import type { ComponentType } from 'react';
import type { AppContextValue } from '@/hooks/useAppContext';
import type { AppDispatch } from '@/store/state';
import { Colors } from '@/theme/theme';
import type { RepositorySet } from '@/types/repositories';

/** Red for what is known to be wrong or claims what it cannot prove, amber for what is unknown. */
export const warningLooks = {
  danger: { textColor: Colors.carnation, bgColor: Colors.remy },
  caution: { textColor: Colors.koromiko, bgColor: Colors.sazerac },
} as const;
export type WarningLook = keyof typeof warningLooks;

export interface Warning {
  look: WarningLook;
  title?: string;
  description: string;
}

/** Who asks and for what. Its texts may be a stranger's: the header makes them safe. */
export interface Requester {
  /** Image data or a web address. */
  avatar?: string;
  /** A warning sign that takes the place of the image. */
  badge?: WarningLook;
  /** The name and the image are only claimed. */
  isUnproven?: boolean;
  title?: string;
  subtitle?: string;
  description?: string;
  /** Stands above the button. */
  warning?: Warning;
}

/** What the network will charge. It stays as it was first shown. */
export interface Fee {
  /** Absent while the fee is loading, and when it could not be loaded. */
  quote?: EvmFeeQuote;
  failure?: string;
}

export interface ApprovalTools {
  dispatch: AppDispatch;
  repositories: RepositorySet;
  app: AppContextValue;
  fee?: Fee;
}

/** What differs between requests. Of `approve` and `reject` exactly one is called, once. */
export interface RequestKind<Request> {
  useRequester(request: Request): Requester;
  /** For what costs a fee: the request can be authorised once that is on the sheet. */
  useFee?(request: Request): Fee | undefined;
  Information: ComponentType<{ request: Request; fee?: Fee }>;
  /**
   * Runs when the sheet has closed, and responds to the requester on every path. What it throws is
   * shown to the user, except a `UserCancelledError`.
   */
  approve(request: Request, tools: ApprovalTools): Promise<void>;
  /** Also runs after the account or the network was left. */
  reject(request: Request): Promise<void>;
}
