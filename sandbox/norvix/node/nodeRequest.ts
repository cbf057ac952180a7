import { fieldsOf } from '../../services/fieldsOf';

/** The JSON body of a call. */
export class NodeRequest {
  readonly body: Record<string, unknown>;

  constructor(body: unknown) {
    this.body = fieldsOf(body);
  }

  /** Returns a field as a string, whatever its type; empty if it is missing. */
  text(name: string): string {
    return String(this.body[name] ?? '').trim();
  }

  list<T>(name: string): T[] {
    const value = this.body[name];
    return Array.isArray(value) ? value : [];
  }
}

/** A node's calls, by path. */
export type Calls<C> = Record<string, (chain: C, request: NodeRequest) => unknown>;
