import type { Phone } from './phone';

/** From the first screen to a wallet on a network whose accounts are named by the user. */
export async function logInOn(phone: Phone, network: string, secret: string): Promise<void> {
  if (phone.os === 'ios') await phone.fire('SystemMenu', 'topChoose', { title: network });
  else for (const name of ['NVX Network', network]) await phone.press(name);
  await phone.shows('DropdownView-Button', network);
  await phone.logIn(secret);
  await phone.type('EnterAccountNameModal-Input', 'Savings');
  await phone.press('EnterAccountNameModal-Button');
}
