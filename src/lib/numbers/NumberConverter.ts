import { BN } from '@libs/tavro-client/bn';
import { bnToBig } from '@libs/tavro-client/kit/amounts';
import type Big from 'big.js';
import { bigToFormattedString } from './decimalPlaces';
import { ZERO_BIG, ZERO_BN } from './values';

/** Converts an amount in a token's smallest unit to the types that callers need. */
export class NumberConverter {
  private bn?: BN;
  private big?: Big;
  private string?: string;
  private number?: number;
  private readonly bnString: string;

  constructor(
    amount: BN | string,
    readonly decimals: number,
  ) {
    if (amount instanceof BN) this.bn = amount;
    this.bnString = amount.toString();
  }

  get asBNString(): string {
    return this.bnString;
  }

  get asBN(): BN {
    this.bn ??= parse(this.bnString);
    return this.bn;
  }

  /** The exact amount in whole tokens. */
  get asBig(): Big {
    this.big ??= this.isEmptyOrZero ? ZERO_BIG : bnToBig(this.asBN, this.decimals);
    return this.big;
  }

  /** The amount in whole tokens as a plain decimal string. */
  get asString(): string {
    this.string ??= bigToFormattedString(this.asBig, this.decimals);
    return this.string;
  }

  /** The amount in whole tokens for display and estimates only: large amounts lose digits. */
  get asNumber(): number {
    this.number ??= this.asBig.toNumber();
    return this.number;
  }

  private get isEmptyOrZero() {
    return this.bnString === '' || this.bnString === '0';
  }
}

/** Also reads hexadecimal amounts, which sites send. Returns zero for anything that is not a number. */
function parse(text: string): BN {
  if (text === '' || text === '0') return ZERO_BN;
  for (const base of [10, 16] as const) {
    try {
      return new BN(text, base);
    } catch {
      // The text is not a number in this base.
    }
  }
  return ZERO_BN;
}
