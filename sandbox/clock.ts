/** The sandbox's time: the real one, moved by what tests ask for. */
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

/** As chains of the EOSIO family write a time: in UTC, without saying so. */
export const chainTime = (ms: number): string => new Date(ms).toISOString().slice(0, -1);

export const toSeconds = (ms: number): number => Math.floor(ms / 1000);
