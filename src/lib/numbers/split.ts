/** Splits a chain's asset string, such as "1.5000 NVX", into the amount and the symbol. */
export function split(asset: string): { amount: string; symbol: string } {
  const [amount = '', symbol = ''] = asset.split(' ');
  return { amount, symbol };
}
