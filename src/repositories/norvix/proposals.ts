import type { PlainAction } from '@libs/chain-api/transactions';
import {
  MSIG_APPROVE_ACTION,
  MSIG_CONTRACT,
  MSIG_EXEC_ACTION,
  MSIG_PROPOSE_ACTION,
} from '@/types/contractNames';
import { type Authorization, createActionWith } from './ownAction';

const LETTERS = 'abcdefghijklmnopqrstuvwxyz12345';

/** Returns a random name, since each proposal of an account needs a different one. */
export const getProposalName = (): string =>
  Array.from({ length: 6 }, () => LETTERS[Math.floor(Math.random() * LETTERS.length)]).join('');

/** Returns the actions with which an account proposes a transaction, approves it and executes it. */
export function generateActionsForMsigWrapper({
  proposalName: proposal_name,
  authorization,
  trx,
}: {
  proposalName: string;
  authorization: Authorization;
  trx: unknown;
}): PlainAction[] {
  const action = createActionWith(authorization);
  const [level] = authorization;
  const proposal = { proposer: level.actor, proposal_name };
  return [
    action(MSIG_CONTRACT, MSIG_PROPOSE_ACTION, { ...proposal, requested: authorization, trx }),
    action(MSIG_CONTRACT, MSIG_APPROVE_ACTION, { ...proposal, level }),
    action(MSIG_CONTRACT, MSIG_EXEC_ACTION, { ...proposal, executer: level.actor }),
  ];
}
