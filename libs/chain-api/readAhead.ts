/** This is short compared to the life of a transaction, which is counted from the state that was read. */
const FRESH_MS = 30_000;

/** A value that is read before it is needed, and used once. */
export class ReadAhead<Value> {
  private held?: { key: string; time: number; value: Promise<Value | undefined> };

  /** Starts reading. `key` identifies the value. A failure is ignored here, because `take` reads again. */
  start(key: string, read: () => Promise<Value>): void {
    this.held = { key, time: Date.now(), value: read().catch(() => undefined) };
  }

  async take(key: string, read: () => Promise<Value>): Promise<Value> {
    const { held } = this;
    this.held = undefined;
    const isFresh = held?.key === key && Math.abs(Date.now() - held.time) < FRESH_MS;
    return (isFresh ? await held.value : undefined) ?? read();
  }
}
