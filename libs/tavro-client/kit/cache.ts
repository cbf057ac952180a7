/** Caches values from a service. A failure is not cached, so the next call tries again. */
export class Cache<Value> {
  private readonly requests = new Map<string, Promise<Value>>();
  private readonly values = new Map<string, Value>();

  get(key: string): Value | undefined {
    return this.values.get(key);
  }

  load(key: string, read: () => Promise<Value>): Promise<Value> {
    const known = this.requests.get(key);
    if (known) return known;
    const request = read();
    this.requests.set(key, request);
    request.then(
      (value) => this.values.set(key, value),
      () => this.requests.delete(key),
    );
    return request;
  }
}
