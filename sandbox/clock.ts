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
