/*
 * Tests the path search of the graph and its handling of nodes, using nodes named by single
 * letters. `graphOf` builds a graph from short strings and `routes` turns the found paths back
 * into strings, so links and results can be compared at a glance.
 */
import Big from 'big.js';
import { expect, it } from 'vitest';
import { Graph } from './graph';

/** Creates a graph whose nodes are letters. "ab" links a to b. */
function graphOf(links: string[], nodes = 'abc'): Graph {
  const graph = new Graph();
  // Nodes come first, because adding a link throws if either end is missing.
  graph.addNodes(...nodes);
  graph.addLinks(...links.map(([from = '', to = '']): [string, string] => [from, to]));
  return graph;
}

const routes = (graph: Graph, from: string, to: string) =>
  graph.findAllPaths(from, to).map((path) => path.map(({ key }) => key).join(''));

// The expected order follows the order of the links. Two equal links give the same route twice,
// and a start that is also the end gives a path of one node.
it.each([
  ['ab bc ac', 'c', ['abc', 'ac']],
  ['ac ab bc', 'c', ['ac', 'abc']],
  ['ab ba bc', 'c', ['abc']],
  ['ab ab bc', 'c', ['abc', 'abc']],
  ['ab ba ca', 'c', []],
  ['ab ba', 'a', ['a']],
])('with the links %s finds the paths from a to %s', (links, to, paths) => {
  expect(routes(graphOf(links.split(' ')), 'a', to)).toEqual(paths);
});

it('skips a dense part of the graph from which the end cannot be reached', () => {
  // These 16 nodes can be visited in more than 10^12 orders.
  const dense = [...'bcdefghijklmnopq'];
  // Gives 16 × 16 = 256 links, including one from each node to itself, and none to z.
  const links = dense.flatMap((from) => dense.map((to) => from + to));
  const graph = graphOf(['ab', ...links, 'az'], `az${dense.join('')}`);
  expect(routes(graph, 'a', 'z')).toEqual(['az']);
});

it('throws for keys without a node, and adds no link', () => {
  const graph = graphOf([]);
  expect(graph.findNodes('a', 'x')).toEqual([{ key: 'a', data: {} }, undefined]);
  expect(() => graph.addLink('a', 'x')).toThrow('One of the nodes does not exist');
  expect(() => graph.findAllPaths('x', 'a')).toThrow('One of the nodes does not exist');
  expect(graph.links).toEqual([]);
});

it('keeps the first data of a node, even if a caller changes a returned path', () => {
  const graph = new Graph();
  graph.addNodes(['a', { pool: { reserve: new Big(5) } }], ['a', { pool: 'another' }]);
  const poolOf = (node = graph.nodes[0]) => node?.data.pool as { reserve: Big };
  const copy = poolOf(graph.findAllPaths('a', 'a')[0]?.[0]);
  // `plus` exists on the copy only because copying keeps the prototype of `Big`.
  copy.reserve = copy.reserve.plus(1);
  expect([copy.reserve, poolOf().reserve].map(String)).toEqual(['6', '5']);
  expect(graph.nodes).toHaveLength(1);
});
