/** The amount and the symbol of a chain's asset text, such as "1.5000 NVX". */
export function split(asset: string): { amount: number; symbol: string } {
  const [amount = '', symbol = ''] = asset.split(' ');
  return { amount: Number(amount), symbol };
}
