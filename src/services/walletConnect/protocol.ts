// The words of WalletConnect, as far as this wallet speaks it.
import { ONE_SECOND } from '@/lib/time';

/** How long a user waits for the relay. The kit tries a dead one for a minute or more. */
export const RELAY_TIMEOUT = 10 * ONE_SECOND;

/** The namespace of EVM chains. */
export const EVM_IDENTIFIER = 'eip155';

export const EEthMethod = {
  /** Signs any hash, a transaction's too. Offered because old sites insist on it; always refused. */
  EthSign: 'eth_sign',
  EthSendTransaction: 'eth_sendTransaction',
  PersonalSign: 'personal_sign',
  SwitchChain: 'wallet_switchEthereumChain',
  EthSignTransaction: 'eth_signTransaction',
  EthSignTypedData: 'eth_signTypedData',
  EthSignTypedDataV4: 'eth_signTypedData_v4',
} as const;

export const EEthEvent = {
  AccountsChanged: 'accountsChanged',
  ChainChanged: 'chainChanged',
} as const;

export const SUPPORTED_ETH_METHODS: string[] = Object.values(EEthMethod);
export const SUPPORTED_EVENTS: string[] = Object.values(EEthEvent);

export const EWeb3walletEvents = {
  SessionProposal: 'session_proposal',
  SessionDelete: 'session_delete',
  SessionRequest: 'session_request',
} as const;

/** What the verify service knows of a site's claim to its address. */
export const EValidationStatus = {
  Valid: 'VALID',
  Invalid: 'INVALID',
  Unknown: 'UNKNOWN',
} as const;

/** How the kit's errors begin when a site requires more than the wallet offers. */
export const ERROR_PREFIXES = {
  NETWORK:
    "Non conforming namespaces. approve() namespaces chains don't satisfy required namespaces.",
  EVENTS: "Non conforming namespaces. approve() namespaces events don't satisfy namespace events",
} as const;

export const formatJsonRpcResult = (id: number, result: unknown) => ({
  id,
  jsonrpc: '2.0',
  result,
});

/** Gives no reason: a site need not learn what the wallet holds, or which network it is on. */
export const formatJsonRpcError = (
  id: number,
  error = { code: -32000, message: 'The wallet did not carry out the request.' },
) => ({ id, jsonrpc: '2.0', error });

export type JsonRpcResponse = ReturnType<typeof formatJsonRpcResult | typeof formatJsonRpcError>;
