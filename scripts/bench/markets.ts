import { withHome } from './withHome';

/** The daily volume of the added tokens. The markets leave out tokens with 1,000 dollars or less. */
const VOLUME_USD = 5000;

/** Runs a measurement on the markets screen, with `count` more tokens in its list. */
export const withMarkets = <Result>(
  count: number,
  measure: Parameters<typeof withHome<Result>>[1],
): Promise<Result> =>
  withHome(
    (control) => control.run('prices.addTokens', count, VOLUME_USD),
    async (home) => {
      await home.page.getByRole('tab', { name: 'Markets' }).click();
      await home.page.getByTestId('MarketsList').getByText('NVX Network').waitFor();
      return measure(home);
    },
  );
