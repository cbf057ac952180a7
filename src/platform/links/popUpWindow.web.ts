import type { openPopUp as openOnPhone } from './popUpWindow';
import { refuseUnsafeLink } from './unsafeLinks';

const hiddenParts = [
  'toolbar',
  'location',
  'directories',
  'status',
  'menubar',
  'scrollbars',
  'resizable',
  'copyhistory',
].map((part) => `${part}=no`);

export const openPopUp: typeof openOnPhone = async ({ url, name, width, height }) => {
  refuseUnsafeLink(url);
  const top = screen.height / 2 - height / 2;
  const left = screen.width / 2 - width / 2;
  // With access to this window, the page could replace the wallet by a copy that asks for the recovery phrase.
  const access = 'noopener';
  const frame = [`width=${width}`, `height=${height}`, `top=${top}`, `left=${left}`];
  window.open(url, name, [access, ...hiddenParts, ...frame].join());
};
