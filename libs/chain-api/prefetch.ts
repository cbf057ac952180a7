/**
 * The maximum age is short, because a transaction's expiration is counted from the time of the chain state that
 * was prefetched. With an old state the transaction would expire too early.
 */
const MAX_AGE_MS = 30_000;

/** Reads a value before it is needed. The value is used once. */
export class Prefetch<Value> {
  private prefetched?: { key: string; time: number; value: Promise<Value> };

  /** Starts to read the value that `key` identifies. If that fails before the value is needed, `take` reads it again. */
  start(key: string, read: () => Promise<Value>): void {
    const prefetched = { key, time: Date.now(), value: read() };
    this.prefetched = prefetched;
    prefetched.value.catch(() => {
      if (this.prefetched === prefetched) this.prefetched = undefined;
    });
  }

  /** Returns the prefetched value if it has the same key and is recent, and reads it otherwise. */
  async take(key: string, read: () => Promise<Value>): Promise<Value> {
    const { prefetched } = this;
    this.prefetched = undefined;
    const isUsable = prefetched?.key === key && Math.abs(Date.now() - prefetched.time) < MAX_AGE_MS;
    return isUsable ? prefetched.value : read();
  }
}
