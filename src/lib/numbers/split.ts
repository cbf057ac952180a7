/** The amount and the symbol of a chain's asset text, such as "1.5000 NVX". Both stay texts. */
export function split(asset: string): { amount: string; symbol: string } {
  const [amount = '', symbol = ''] = asset.split(' ');
  return { amount, symbol };
}
