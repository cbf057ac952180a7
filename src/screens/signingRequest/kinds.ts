/*
 * Selects the object that describes, approves and rejects a signing request by the request's
 * `kind`.
 */
import { EModalTypes, type SigningRequestData } from '@/types/signingRequests';
import { linkKind } from './linkKind';
import type { RequestKind } from './requestKind';
import { proposalKind } from './walletConnect/proposalKind';
import { sessionRequestKind } from './walletConnect/sessionRequestKind';
import { webLoginKind } from './webLoginKind';

/**
 * The mapped type demands an entry for each kind, with a handler for that very request type.
 */
const kinds: { [Request in SigningRequestData as Request['kind']]: RequestKind<Request> } = {
  link: linkKind,
  webLogin: webLoginKind,
  [EModalTypes.SessionProposalModal]: proposalKind,
  [EModalTypes.SessionSignModal]: sessionRequestKind,
};

export const kindOf = ({ kind }: SigningRequestData) =>
  kinds[kind] as RequestKind<SigningRequestData>;
