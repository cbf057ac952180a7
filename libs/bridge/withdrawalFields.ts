interface Destination {
  coin: { coin: string };
  wallet: { network: string };
  /** On some networks "?memo=" and the memo of the recipient follow the address. */
  address: string;
  /** The fee in whole tokens, without an exponent. */
  fee: string;
}

/** Returns the fields of a withdrawal's memo, in which colons separate them. */
export const withdrawalFields = ({ coin, wallet, address, fee }: Destination): string[] => [
  coin.coin,
  wallet.network,
  address,
  fee,
];
