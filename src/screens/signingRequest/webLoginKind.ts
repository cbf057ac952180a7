import { tellOpener } from '@/services/web/loginWindow';
import { setLoginRequestAccepted } from '@/store/account/actions';
import { loggedIn } from '@/store/account/webLogin';
import type { WebLoginRequest } from '@/types/signingRequests';
import { IdentityRequestInformation } from './IdentityRequestInformation';
import { norvixRequester } from './norvixRequester';
import type { RequestKind } from './requestKind';

export const webLoginKind: RequestKind<WebLoginRequest> = {
  // The URL is proven because it comes from the browser.
  useRequester: ({ url }) => norvixRequester({ url, isIdentity: true, isProven: true }),
  Information: IdentityRequestInformation,
  async approve(_request, { dispatch }) {
    dispatch(setLoginRequestAccepted(true));
    // The site is told even if the user is no longer on the page "/login".
    const force = true;
    await dispatch(loggedIn(undefined, force));
  },
  reject: async () => tellOpener({ type: 'close' }),
};
