import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import {
  resetSigningRequestData,
  setAvatarsLoading,
  useMainContextDispatch,
} from '@/hooks/useMainContext';
import { BaseAction } from '@/screens/signingRequest/actions/BaseAction';
import type { Action } from '@/store/createAction';
import { MainContextProvider } from './mainContext';

let nextAction: Action;
function Row() {
  const dispatch = useMainContextDispatch();
  return <BaseAction title="Transfer" onPressHandler={() => dispatch(nextAction)} />;
}

test('the end of a request does not hide the spinners of images that are still loading', () => {
  render(
    <MainContextProvider openSigningRequestModal={() => {}}>
      <Row />
    </MainContextProvider>,
  );
  const hasSpinnerAfter = (action: Action) => {
    nextAction = action;
    fireEvent.click(screen.getByText('Transfer'));
    return screen.queryByRole('progressbar') !== null;
  };
  const actions = [setAvatarsLoading(true), resetSigningRequestData(), setAvatarsLoading(false)];
  expect(actions.map(hasSpinnerAfter)).toEqual([true, true, false]);
});
