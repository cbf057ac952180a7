// The constants and messages of WalletConnect that this wallet uses.
import { ONE_SECOND } from '@/lib/time';

/** How long users wait for the relay. WalletKit itself would try for a minute or more. */
export const RELAY_TIMEOUT_MS = 10 * ONE_SECOND;

/** The namespace of EVM chains. */
export const EVM_IDENTIFIER = 'eip155';

export const EEthMethod = {
  /**
   * Signs any hash, even that of a transaction. Old sites require this method, but the wallet refuses
   * each call.
   */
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

/** The verify service's result: whether a request comes from the URL that the site claims. */
export const EValidationStatus = {
  Valid: 'VALID',
  Invalid: 'INVALID',
  Unknown: 'UNKNOWN',
} as const;

/**
 * The beginnings of WalletKit's error messages when a site requires more than the wallet supports.
 */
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

/**
 * The default message gives no reason, which could reveal to the site what the wallet holds or which
 * network it uses. After its code sites do not try another method, as they do after "invalid input" (-32000).
 */
export const formatJsonRpcError = (
  id: number,
  error = { code: -32003, message: 'The wallet did not carry out the request.' },
) => ({ id, jsonrpc: '2.0', error });

export type JsonRpcResponse = ReturnType<typeof formatJsonRpcResult | typeof formatJsonRpcError>;
