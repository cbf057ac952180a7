// The only file that imports ethers, which is heavy: load this one with `await import(...)`.
// It signs and encodes. Nodes are asked by `EvmNode`, so balances do not wait for it.
export { Interface, keccak256, Wallet } from 'ethers';
