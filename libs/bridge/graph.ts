type Data = Record<string, unknown>;

export class INode {
  readonly data: Data;

  constructor(
    readonly key: string,
    data?: Data | null,
  ) {
    this.data = data || {};
  }
}

export class ILink {
  readonly data: Data;

  constructor(
    readonly from: INode,
    readonly to: INode,
    data?: Data | null,
  ) {
    this.data = data || {};
  }
}

/** Copies a value and keeps its classes, such as `Big`, which `structuredClone` would drop. */
function deepCopy<T>(value: T, copies = new Map<unknown, unknown>()): T {
  if (typeof value !== 'object' || value === null) return value;
  if (copies.has(value)) return copies.get(value) as T;
  if (value instanceof Date) return new Date(value) as T;
  const copy = Array.isArray(value) ? [] : Object.create(Object.getPrototypeOf(value));
  copies.set(value, copy);
  for (const [key, member] of Object.entries(value)) copy[key] = deepCopy(member, copies);
  return copy;
}

/** A graph of named nodes and directed links, such as tokens and the pools that swap them. */
export class Graph {
  readonly nodes: INode[] = [];
  readonly links: ILink[] = [];

  isEquals(a: INode, b: INode): boolean {
    return a.key === b.key;
  }

  /** Adds a node, unless there is already one with this key. */
  addNode(key: string, data?: Data | null): void {
    if (!this.findNode(key)) this.nodes.push(new INode(key, data));
  }

  addNodes(...items: (string | [key: string, data?: Data])[]): void {
    for (const item of items) {
      if (typeof item === 'string') this.addNode(item);
      else this.addNode(...item);
    }
  }

  findNode(key: string): INode | undefined {
    const wanted = new INode(key);
    return this.nodes.find((node) => this.isEquals(node, wanted));
  }

  findNodes(...keys: string[]): (INode | undefined)[] {
    return keys.map((key) => this.findNode(key));
  }

  requireFindNodes<Keys extends string[]>(...keys: Keys) {
    const nodes = this.findNodes(...keys);
    if (nodes.includes(undefined)) throw new Error('One of the nodes does not exist');
    return nodes as { [K in keyof Keys]: INode };
  }

  /** Adds a link. Two nodes may have several links. */
  addLink(fromKey: string, toKey: string, data?: Data | null): void {
    const [from, to] = this.requireFindNodes(fromKey, toKey);
    this.links.push(new ILink(from, to, data));
  }

  addLinks(...items: [fromKey: string, toKey: string, data?: Data][]): void {
    for (const item of items) this.addLink(...item);
  }

  findLinkedNodes(node: INode): INode[] {
    return this.links.filter(({ from }) => this.isEquals(from, node)).map(({ to }) => to);
  }

  /** Returns copies of all paths that visit no node twice, depth first and in the order of the links. */
  findAllPaths(fromKey: string, toKey: string): INode[][] {
    const [start, end] = this.requireFindNodes(fromKey, toKey);
    const pathsFrom = (node: INode, before: INode[]): INode[][] => {
      const path = [...before, node];
      if (this.isEquals(node, end)) return [deepCopy(path)];
      // Without this check, the nodes of a dead end would be visited in every possible order.
      if (!this.reaches(node, end, new Set(path.map(({ key }) => key)))) return [];
      return this.findLinkedNodes(node)
        .filter((next) => !path.some((passed) => this.isEquals(passed, next)))
        .flatMap((next) => pathsFrom(next, path));
    };
    return pathsFrom(start, []);
  }

  /**
   * Returns whether a path leads from `node` to `end` without the visited nodes. Each node that it tries is
   * added to `visited`.
   */
  private reaches(node: INode, end: INode, visited: Set<string>): boolean {
    return this.findLinkedNodes(node).some((next) => {
      if (visited.has(next.key)) return false;
      visited.add(next.key);
      return this.isEquals(next, end) || this.reaches(next, end, visited);
    });
  }
}
