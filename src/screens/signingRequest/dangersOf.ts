import { WRAP_AUTH_ACTION, WRAP_CONTRACT } from '@libs/bridge/wrapConstants';
import type { PlainAction } from '@libs/chain-api/transactions';
import { translate } from '@/translations/translate';
import { ATOMIC_ASSETS, EOSIO } from '@/types/chains';
import { MSIG_CONTRACT } from '@/types/contractNames';

type Data = PlainAction['data'];

/** Storage and stakes belong to the receiver, who can sell them. A site can call itself "Anna pays you 500 NVX". */
const warnIfForOthers = ({ payer, from = payer, receiver }: Data) =>
  from === receiver ? undefined : translate('signingRequest.letsOthersSpend');

/** The texts that warn of actions whose fields do not show what they permit, by contract and action. */
const WARNINGS: Record<string, (data: Data) => string | undefined> = {
  // The action contains only the proposal's name, and the proposed transaction may do anything.
  [`${MSIG_CONTRACT}::approve`]: () => translate('signingRequest.approvesProposal'),
  // The action contains only the offer's number, and the offer may take all NFTs of the user for nothing.
  [`${ATOMIC_ASSETS}::acceptoffer`]: () => translate('signingRequest.acceptsOffer'),
  // The action contains only the number of bytes. They can go to the site, which can sell them.
  [`${EOSIO}::buyrambytes`]: () => translate('signingRequest.buysStorage'),
  [`${EOSIO}::buyram`]: warnIfForOthers,
  [`${EOSIO}::delegatebw`]: warnIfForOthers,
  // The chain runs the installed program at each payment of the account, and it can refuse them all.
  [`${EOSIO}::setcode`]: () => translate('signingRequest.installsProgram'),
  // The action proves who the user is. With it, the bridge and the identity service log a user in.
  [`${WRAP_CONTRACT}::${WRAP_AUTH_ACTION}`]: () =>
    translate('signingRequest.provesElsewhere', { scope: WRAP_CONTRACT }),
};

/** Describes the dangers that the fields of the actions do not show. Returns an empty string if there are none. */
export function dangersOf(actions: readonly PlainAction[]): string {
  const texts = actions.flatMap(
    ({ account, name, data }) => WARNINGS[`${account}::${name}`]?.(data) ?? [],
  );
  return [...new Set(texts)].join('\n');
}
