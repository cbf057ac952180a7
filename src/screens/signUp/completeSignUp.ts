import { waitBriefly } from '@/lib/wait';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { registerAccount, registerWebAccount } from '@/store/account/register';
import { initState } from '@/store/initState';
import type { StoreOperation } from '@/store/state';
import type { VerifyEmailRouteParams } from '@/types/routes';

/**
 * Registers the account and makes it the current one. When the wallet opens,
 * `useSignUpTermsReport` reports to the identity service that the terms were accepted.
 */
export const completeSignUp =
  (params: VerifyEmailRouteParams, verificationCode?: string): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const { createAccParams, pin, decodedKey, deviceName, authenticationMethod } = params;
    const data = { ...createAccParams, verificationCode };
    if (target === 'web') {
      await dispatch(registerWebAccount(data, decodedKey, deviceName, authenticationMethod));
    } else {
      await dispatch(registerAccount(data, pin));
    }
    const loadData = true;
    await waitBriefly(initState({ dispatch }, loadData));
    appService.settingsManager.setPendingUserAgreement(true);
  };
