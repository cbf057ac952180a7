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
  const frame = [`width=${width}`, `height=${height}`, `top=${top}`, `left=${left}`];
  window.open(url, name, [...hiddenParts, ...frame].join());
};
