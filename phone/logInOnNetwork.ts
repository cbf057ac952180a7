import type { Phone } from './phone';

/** Logs in from the start screen on a Tavro or EVM network, where the user names the account. */
export async function logInOnNetwork(phone: Phone, network: string, secret: string): Promise<void> {
  if (phone.os === 'ios') await phone.fire('SystemMenu', 'topChoose', { title: network });
  else for (const name of ['NVX Network', network]) await phone.press(name);
  await phone.shows('DropdownView-Button', network);
  await phone.logIn(secret);
  await phone.type('EnterAccountNameModal-Input', 'Savings');
  await phone.press('EnterAccountNameModal-Button');
}
