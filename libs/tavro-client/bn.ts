const digits = { 10: /^-?[0-9]+$/, 16: /^-?(0x)?[0-9a-f]+$/i };

/** An immutable integer of any size. Every operation returns a new one. */
export class BN {
  readonly value: bigint;

  /** Throws for a string that is not a whole number, and for a number that is not a safe integer. */
  constructor(source: number | bigint | string | BN, base: 10 | 16 = 10) {
    if (source instanceof BN) {
      this.value = source.value;
    } else if (typeof source === 'bigint') {
      this.value = source;
    } else if (typeof source === 'number') {
      if (!Number.isSafeInteger(source)) throw new Error('Not a whole number in the exact range');
      this.value = BigInt(source);
    } else {
      if (!digits[base].test(source)) throw new Error('Not a whole number');
      this.value = base === 10 ? BigInt(source) : parseHex(source);
    }
  }

  static max(a: BN, b: BN): BN {
    return a.value < b.value ? b : a;
  }

  static min(a: BN, b: BN): BN {
    return b.value < a.value ? b : a;
  }

  clone(): BN {
    return new BN(this.value);
  }

  add(other: BN): BN {
    return new BN(this.value + other.value);
  }

  sub(other: BN): BN {
    return new BN(this.value - other.value);
  }

  mul(other: BN): BN {
    return new BN(this.value * other.value);
  }

  /** Divides and drops the fraction. */
  div(other: BN): BN {
    return new BN(this.value / other.value);
  }

  eq(other: BN): boolean {
    return this.value === other.value;
  }

  gt(other: BN): boolean {
    return this.value > other.value;
  }

  gte(other: BN): boolean {
    return this.value >= other.value;
  }

  lt(other: BN): boolean {
    return this.value < other.value;
  }

  lte(other: BN): boolean {
    return this.value <= other.value;
  }

  isZero(): boolean {
    return this.value === 0n;
  }

  isNeg(): boolean {
    return this.value < 0n;
  }

  /** Throws if digits would be lost. */
  toNumber(): number {
    const number = Number(this.value);
    if (!Number.isSafeInteger(number)) throw new Error('Too large for an exact number');
    return number;
  }

  toString(base: 10 | 16 = 10): string {
    return this.value.toString(base);
  }

  toJSON(): string {
    return this.toString();
  }

  /** Makes `a < b` compare the values and not their strings. */
  valueOf(): bigint {
    return this.value;
  }
}

function parseHex(text: string): bigint {
  const negative = text.startsWith('-');
  const value = BigInt(`0x${text.replace(/^-?(0x)?/i, '')}`);
  return negative ? -value : value;
}
