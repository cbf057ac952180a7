/** The types of P-Chain transactions, as the indexer names them. */
export const PChainTransactionType = {
  EXPORT_TX: 'ExportTx',
  IMPORT_TX: 'ImportTx',
  ADD_VALIDATOR_TX: 'AddValidatorTx',
  ADD_DELEGATOR_TX: 'AddDelegatorTx',
  ADD_PERMISSIONLESS_VALIDATOR_TX: 'AddPermissionlessValidatorTx',
  ADD_PERMISSIONLESS_DELEGATOR_TX: 'AddPermissionlessDelegatorTx',
} as const;
export type PChainTransactionType =
  (typeof PChainTransactionType)[keyof typeof PChainTransactionType];
