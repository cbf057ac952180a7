import type { Chain } from '../../norvix/chain';
import type { World } from '../../world';
import { fieldsOf } from '../fieldsOf';
import { provenAccount, readProof } from '../provenAccount';
import { Refusal } from '../refusal';
import { checkEmail } from './signUp';

/**
 * Issues a token for the account that has signed. If the service does not know the account's email
 * address, it asks for that first, and then for the code that it mails there.
 */
export function logIn(world: World, chain: Chain, body: unknown): { token: string } {
  const proof = readProof(body);
  const account = provenAccount(chain, proof);
  if (Date.parse(`${proof.transaction.expiration}Z`) < chain.now()) {
    throw new Refusal('The signed transaction has expired', 'unauthorized', 401);
  }

  const members = world.members[chain.name];
  const member = members.of(account);
  if (!member.email) {
    const { email, verificationCode } = fieldsOf(body);
    if (!email) throw new Refusal('Email required', 'email_required');
    checkEmail(String(email));
    if (!verificationCode) {
      world.outbox.send(String(email));
      throw new Refusal('Verification code required', 'mfa_required');
    }
    world.outbox.check(String(email), String(verificationCode));
    member.email = String(email);
  }
  return { token: members.issueToken(account) };
}
