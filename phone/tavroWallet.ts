import { tavroSeeds } from '../sandbox/tavro/seeds';
import type { Phone } from './phone';

/** From the first screen to tara's wallet. */
export async function logInOnTavro(phone: Phone): Promise<void> {
  await phone.press('NVX Network');
  await phone.press('Tavro');
  await phone.shows('DropdownView-Button', 'Tavro');
  await phone.logIn(tavroSeeds.tara.secret);
  await phone.type('EnterAccountNameModal-Input', 'Savings');
  await phone.press('EnterAccountNameModal-Button');
}
