/** The sandbox's clock. It shows the real time unless a test moves or stops it. */
export class Clock {
  private offset = 0;
  private frozenAt: number | undefined;

  now = (): number => this.frozenAt ?? Date.now() + this.offset;

  advance(ms: number): void {
    if (this.frozenAt === undefined) this.offset += ms;
    else this.frozenAt += ms;
  }

  freeze(at: number = this.now()): void {
    this.frozenAt = at;
  }

  reset(): void {
    this.offset = 0;
    this.frozenAt = undefined;
  }
}

/** Formats a time as chains of the EOSIO family do: in UTC, but without a "Z" at the end. */
export const chainTime = (ms: number): string => new Date(ms).toISOString().slice(0, -1);

export const toSeconds = (ms: number): number => Math.floor(ms / 1000);
