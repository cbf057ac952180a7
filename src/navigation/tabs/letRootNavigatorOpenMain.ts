import type { NavigationAction, NavigationState, Router } from '@react-navigation/native';
import { EScreens } from '@/types/screens';

const isMainRoute = (route: unknown): boolean =>
  typeof route === 'object' && route !== null && 'name' in route && route.name === EScreens.Main;

function isForMain({ payload }: NavigationAction): boolean {
  if (!payload) return false;
  if (!('routes' in payload && Array.isArray(payload.routes))) return isMainRoute(payload);
  const { routes } = payload;
  const index = 'index' in payload ? Number(payload.index) : routes.length - 1;
  return isMainRoute(routes[index]);
}

/**
 * The tab that holds the account button is never opened, but has the same route name as the whole
 * signed-in part of the app. The tab router must therefore not handle navigation to this name.
 */
export const letRootNavigatorOpenMain = <
  State extends NavigationState,
  Action extends NavigationAction,
>(
  original: Router<State, Action>,
): Pick<Router<State, Action>, 'getStateForAction'> => ({
  getStateForAction: (state, action, options) =>
    isForMain(action) ? null : original.getStateForAction(state, action, options),
});
