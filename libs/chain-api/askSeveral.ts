import { failedAt } from './failedNodes';

/**
 * Asks several nodes in parallel, because a single one could lie. `ask` returns undefined if a node does not
 * respond. Nodes that have failed recently can cause a delay, so they are asked only if fewer than two others
 * respond. As soon as `isEnough` accepts the responses, the slower nodes are not awaited.
 */
export async function askSeveral<Response>(
  nodes: readonly string[],
  ask: (node: string) => Promise<Response | undefined>,
  isEnough: (responses: readonly Response[]) => boolean,
): Promise<Response[]> {
  const responses: Response[] = [];
  const askAll = (group: readonly string[]) =>
    new Promise<void>((resolve, reject) => {
      const requests = group.map(async (node) => {
        const response = await ask(node);
        if (response !== undefined) responses.push(response);
        if (isEnough(responses)) resolve();
      });
      Promise.all(requests).then(() => resolve(), reject);
    });
  const failedNodes = nodes.filter((node) => failedAt(node) > 0);
  await askAll(nodes.filter((node) => !failedNodes.includes(node)));
  if (responses.length < 2) await askAll(failedNodes);
  return [...responses];
}
