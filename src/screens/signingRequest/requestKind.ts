import type { EvmFeeQuote } from '@libs/evm/types';
import type { ComponentType } from 'react';
import type { AppContextValue } from '@/hooks/useAppContext';
import type { AppDispatch } from '@/store/state';
import { Colors } from '@/theme/theme';
import type { RepositorySet } from '@/types/repositories';

/** The colours of warnings: red for danger, and amber for caution. */
export const warningLooks = {
  danger: { textColor: Colors.carnation, bgColor: Colors.remy },
  caution: { textColor: Colors.darkGoldenrod, bgColor: Colors.sazerac },
} as const;
export type WarningLook = keyof typeof warningLooks;

export interface Warning {
  look: WarningLook;
  title?: string;
  description: string;
}

/**
 * Who sends the request, and for what. The strings may come from a stranger: the header makes them
 * safe to show.
 */
export interface Requester {
  /** Image data or a URL. */
  avatar?: string;
  /** The colour of a warning sign that replaces the image. */
  badge?: WarningLook;
  /** Whether the name and the image are claims without proof. */
  isUnproven?: boolean;
  title?: string;
  subtitle?: string;
  description?: string;
  /** The warning above the button. */
  warning?: Warning;
  /** Whether the request sends the user's coins. */
  isPayment?: boolean;
}

/** The network's fee. It does not change after it has been shown. */
export interface Fee {
  /** The quote, or undefined while the fee is loading and after loading has failed. */
  quote?: EvmFeeQuote;
  failure?: string;
}

export interface ApprovalTools {
  dispatch: AppDispatch;
  repositories: RepositorySet;
  app: AppContextValue;
  fee?: Fee;
}

/**
 * The parts that differ between kinds of requests. Exactly one of `approve` and `reject` is called,
 * and only once.
 */
export interface RequestKind<Request> {
  useRequester(request: Request): Requester;
  /**
   * Loads the network's fee, if the request has one. The request can be authorised only when the
   * fee is shown.
   */
  useFee?(request: Request): Fee | undefined;
  Information: ComponentType<{ request: Request; fee?: Fee }>;
  /**
   * Runs when the sheet has closed, and responds to the requester on every path. What it throws is
   * shown to the user, except a `UserCancelledError`.
   */
  approve(request: Request, tools: ApprovalTools): Promise<void>;
  /** Removes the linked site that has sent the request. Kinds that no linked site can send lack it. */
  disconnect?(request: Request, tools: ApprovalTools): Promise<void>;
  /** Rejects the request. This also happens when the user leaves the account or the network. */
  reject(request: Request): Promise<void>;
}
