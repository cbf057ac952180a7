import { withHome } from './withHome';

/** Runs a measurement on the markets screen, with `count` more tokens in its list. */
export const withMarkets = <Result>(
  count: number,
  measure: Parameters<typeof withHome<Result>>[1],
): Promise<Result> =>
  withHome(
    (control) => control.world('prices.addTokens', count, 5000),
    async (home) => {
      await home.page.getByRole('tab', { name: 'Markets' }).click();
      await home.page.getByTestId('MarketsList').getByText('NVX Network').waitFor();
      return measure(home);
    },
  );
