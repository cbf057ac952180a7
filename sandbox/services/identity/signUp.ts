/*
 * Registers a user in two requests that carry the same fields. The first has no code and only
 * causes a mail, and the second brings the code and creates the account on the chain together with
 * its member. All fields are checked both times before a mail is sent or a code is compared.
 */
import { PublicKey } from '@wharfkit/antelope';
import type { Chain } from '../../norvix/chain';
import { addAccount } from '../../norvix/users';
import type { World } from '../../world';
import { fieldsOf } from '../fieldsOf';
import { Refusal } from '../refusal';

/** The service refuses email addresses of these domains, so that tests can check how the wallet reacts. */
const REFUSED_DOMAINS: Record<string, [code: string, message: string]> = {
  'disposable.example': ['disposable_email', 'Disposable email addresses are not allowed'],
  'nomail.example': ['invalid_mx_record', 'The domain of this address takes no mail'],
};

const invalid = (message: string) => new Refusal(message, 'invalid_parameters');

export function checkEmail(email: string): void {
  if (!/^\S+@\S+\.\S+$/.test(email)) throw invalid('Invalid email');
  // Other domains are not in the table, so the fallback is an empty list, `code` is undefined and
  // the address passes.
  const [code, message = ''] = REFUSED_DOMAINS[email.split('@').at(-1) ?? ''] ?? [];
  if (code) throw new Refusal(message, code);
}

function parsePublicKey(text: string): string {
  try {
    return String(PublicKey.from(text));
  } catch {
    // The library's own error is replaced so that the caller gets a refusal with the same code as
    // for other bad fields.
    throw invalid('Invalid public key');
  }
}

/** Creates an account. A request without a verification code is refused, and the code is mailed. */
export function signUp(world: World, chain: Chain, body: unknown) {
  const fields = fieldsOf(body);
  const field = (name: string) => String(fields[name] ?? '').trim();
  const email = field('email');
  const name = field('name');
  const account = field('chainAccount');
  const owner = parsePublicKey(field('ownerPublicKey'));
  const active = parsePublicKey(field('activePublicKey'));

  checkEmail(email);
  // Spreading the name counts code points and not UTF-16 units, so a simple emoji counts as one
  // character instead of two.
  if (name === '' || [...name].length > 60) throw invalid('Invalid name');
  if (!/^[a-z1-5]{4,12}$/.test(account)) throw invalid('Invalid account name');
  if (chain.storage.account(account)) throw invalid('This account name is taken');

  const code = field('verificationCode');
  if (code === '') {
    world.outbox.send(email);
    throw new Refusal('Verification code required', 'mfa_required');
  }
  world.outbox.check(email, code);

  addAccount(chain, account, owner, active);
  chain.execute('eosio.norvix', 'setusername', { acc: account, name }, account);
  // `of` creates members who have already accepted both documents. A newly registered user has
  // not, so both flags are reset here.
  const terms = { termsOfService: false, privacyPolicy: false };
  Object.assign(world.members[chain.name].of(account), { email, ...terms });
  return { user: { id: account, email, name, chainAccount: account } };
}
