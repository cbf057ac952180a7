/*
 * Answers the JSON-RPC calls that a wallet sends to the nodes of the X-, P- and C-Chain. Each
 * request goes to `serve`, which picks the method from the chain's table and wraps its result or
 * refusal. Status and output queries go through a `NodeView`, which may lag behind the ledger,
 * while staking queries read the ledger directly. `submitTx` hands transactions to the network and
 * plays out the faults that tests have queued. Calls to the C-Chain's EVM endpoint skip the tables
 * and go to its Anvil node.
 */
import {
  type Chain,
  formatID,
  formatNodeID,
  parseAddress,
  parseID,
} from '@libs/tavro-client/kit/addresses';
import { utxoFormat } from '@libs/tavro-client/kit/formats';
import { Reply } from '../reply';
import type { Service } from '../service';
import { fieldsOf } from '../services/fieldsOf';
import { routes } from '../services/routes';
import type { TavroNetwork } from './network';
import { CHAINS, check, NodeRefusal, SpentRefusal, TAVRO_NAMES } from './parameters';

type Method = (network: TavroNetwork, params: Record<string, unknown>, chain: Chain) => unknown;

/**
 * Stands for both a lost request and a lost response, so the client cannot tell whether its
 * transaction was executed.
 */
const gatewayTimeout = new Reply(504, 'Gateway Timeout', 'text/plain');

/**
 * A value that is not an array also fails inside the `try`, so it is refused like a malformed
 * address.
 */
function parseAddresses({ parameters }: TavroNetwork, chain: Chain, addresses: unknown): string[] {
  try {
    return (addresses as string[]).map((address) => parseAddress(chain, parameters.hrp, address));
  } catch {
    throw new NodeRefusal(`These are not addresses of this ${chain}-Chain.`);
  }
}

const commonMethods: Record<string, Method> = {
  getUTXOs(network, { addresses, sourceChain }, chain) {
    const view = network.viewOf(chain);
    const owners = parseAddresses(network, chain, addresses);
    // Without a known `sourceChain` this is undefined, and the view then returns the chain's own
    // outputs instead of importable ones.
    const source = CHAINS.find((other) => other === sourceChain);
    return {
      utxos: view.ownedBy(owners, source).map(utxoFormat.write),
      used: (addresses as string[]).filter((_, i) => view.isUsed(owners[i] ?? '')),
    };
  },

  async submitTx(network, { tx }, chain) {
    // Each submission takes one fault from the front of the queue, whatever its outcome. An empty
    // queue gives undefined, which means normal handling.
    const fault = network.submitFaults[chain].shift();
    check(fault !== 'refused', 'The node takes no transactions at the moment.');
    if (fault === 'requestLost') return gatewayTimeout;
    const bytes = Buffer.from(String(tx), 'hex');
    if (fault === 'dropped' || fault === 'forgotten') {
      return { txID: network.drop(chain, bytes, fault === 'dropped') };
    }
    // If the network refuses the transaction, this throws and the remaining faults have no effect,
    // so even with `responseLost` the client sees the refusal.
    const txID = await network.submit(chain, bytes);
    if (fault === 'copyRefused') throw new SpentRefusal();
    if (fault === 'slow') network.processing.add(txID);
    return fault === 'responseLost' ? gatewayTimeout : { txID };
  },

  getTxStatus(network, { txID }, chain) {
    const { statuses, processing, reportedStatus } = network;
    const id = String(txID);
    // `delete` returns true only while the id is in the set, so "Processing" is reported once and
    // the next call gets past this line. It also wins over `reportedStatus`.
    if (processing.delete(id)) return { status: 'Processing' };
    // A transaction that the lagging node has not read gives false here, and so "Unknown", even if
    // it was accepted.
    const status = network.viewOf(chain).hasRead(parseID(id)) && statuses.get(`${chain} ${id}`);
    return reportedStatus ?? (status || { status: 'Unknown' });
  },
};

const methods: Record<Chain, Record<string, Method>> = {
  X: {
    ...commonMethods,
    getAssetDescription({ ledger }, { assetID }) {
      const [, description] = [...ledger.assets].find(([id]) => formatID(id) === assetID) ?? [];
      check(description, 'There is no such asset.');
      return { ...description, denomination: String(description.denomination) };
    },
  },
  P: {
    ...commonMethods,
    getStake(network, { addresses }) {
      const owners = new Set(parseAddresses(network, 'P', addresses));
      // Reading `ledger` first ends the delegations that are due, so `running` is up to date and
      // finished stakes are not counted.
      const { entries, staking } = network.ledger;
      const utxos = entries
        .filter(({ delegation }) => delegation && staking.running.has(delegation))
        .flatMap(({ emitted }) => emitted.filter(({ role }) => role === 'staked'))
        .filter(({ output }) => output.addresses.some((address) => owners.has(address)));
      return { utxos: utxos.map(utxoFormat.write) };
    },
    // A validator whose end equals the current time is already left out. Numbers are sent as
    // strings, with four decimals for the fee and the uptime, so a fee of 2 becomes "2.0000".
    getCurrentValidators: ({ ledger: { staking }, now }) => ({
      validators: [...staking.validators.values()]
        .filter(({ end }) => end > now)
        .map((validator) => ({
          nodeID: formatNodeID(validator.nodeID),
          endTime: String(validator.end),
          stakeAmount: String(validator.stake),
          delegatorWeight: String(staking.weightOf(validator)),
          delegatorCount: String(staking.delegationsTo(validator).length),
          delegationFee: validator.fee.toFixed(4),
          uptime: validator.uptime.toFixed(4),
        })),
    }),
    getMinStake: ({ parameters }) => ({
      minValidatorStake: String(parameters.minValidatorStake),
      minDelegatorStake: String(parameters.minDelegatorStake),
    }),
    getCurrentSupply: ({ ledger }) => ({ supply: String(ledger.staking.supply) }),
  },
  C: { ...commonMethods, getBaseFee: ({ baseFee }) => ({ baseFee: String(baseFee) }) },
};

async function serve(network: TavroNetwork, chain: Chain, body: unknown) {
  const { id = null, method, params } = fieldsOf(body);
  try {
    const run = methods[chain][String(method)];
    check(run, `The method ${method} does not exist.`);
    const result = await run(network, fieldsOf(params), chain);
    // A `Reply` is passed on as it is, because a gateway error has no JSON-RPC envelope.
    return result instanceof Reply ? result : { jsonrpc: '2.0', id, result };
  } catch (error) {
    // Only refusals become JSON-RPC errors. Other errors are thrown on, so that a fault in the
    // sandbox does not look like a node's verdict.
    if (!(error instanceof NodeRefusal)) throw error;
    return { jsonrpc: '2.0', id, error: { code: -32000, message: error.message } };
  }
}

export const tavroNodeServices: Service[] = TAVRO_NAMES.map((name) => ({
  name: `${name}/node`,
  handle: routes({
    'POST /ext/bc/X': ({ world, body }) => serve(world.tavro[name], 'X', body),
    'POST /ext/bc/P': ({ world, body }) => serve(world.tavro[name], 'P', body),
    'POST /ext/bc/C/avax': ({ world, body }) => serve(world.tavro[name], 'C', body),
    'POST /ext/bc/C/rpc': ({ world, body }) => {
      const network = world.tavro[name];
      // Shares the queue with submitted transactions. Otherwise a call could see an account
      // between the change of its balance and that of its nonce.
      return network.enqueue(async () => (await network.cChain()).serve(body));
    },
  }),
}));
