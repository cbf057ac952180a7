import { failedAt } from './failedNodes';

/** The time that the slower nodes have once the responses are plausible. */
const EXTRA_TIME_MS = 2000;

/**
 * Asks several nodes in parallel, because a single one could lie. `ask` returns undefined if a node does not
 * respond. As soon as `isEnough` accepts the responses, the slower nodes are not awaited. Nodes that have failed
 * recently can cause a delay, so they are asked only if the responses of the others are not enough.
 */
export async function askSeveral<Response>(
  nodes: readonly string[],
  ask: (node: string) => Promise<Response | undefined>,
  /** `areComplete` tells whether all nodes that were asked have responded or failed. */
  isEnough: (responses: readonly Response[], areComplete: boolean) => boolean,
  isPlausible: (responses: readonly Response[]) => boolean = () => false,
): Promise<Response[]> {
  const responses: Response[] = [];
  const askAll = (group: readonly string[]) =>
    new Promise<void>((resolve, reject) => {
      const requests = group.map(async (node) => {
        const response = await ask(node);
        if (response !== undefined) responses.push(response);
        if (isEnough(responses, false)) resolve();
        else if (isPlausible(responses)) setTimeout(resolve, EXTRA_TIME_MS);
      });
      Promise.all(requests).then(() => resolve(), reject);
    });
  const failedNodes = nodes.filter((node) => failedAt(node) > 0);
  await askAll(nodes.filter((node) => !failedNodes.includes(node)));
  if (!isEnough(responses, true)) await askAll(failedNodes);
  return [...responses];
}
