import { fieldsOf } from '../../services/fieldsOf';

/** The JSON body of a request to a node. */
export class NodeRequest {
  readonly body: Record<string, unknown>;

  constructor(body: unknown) {
    this.body = fieldsOf(body);
  }

  /** Returns a field as a string, whatever its type. A missing field gives an empty string. */
  string(name: string): string {
    return String(this.body[name] ?? '').trim();
  }

  list<T>(name: string): T[] {
    const value = this.body[name];
    return Array.isArray(value) ? value : [];
  }
}

/** The endpoints of a node, by path. */
export type Endpoints<C> = Record<string, (chain: C, request: NodeRequest) => unknown>;
