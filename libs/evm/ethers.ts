// In the app only this file imports ethers, which is large, so load this file with `await import(...)`.
// ethers signs and encodes. `EvmNode` sends the requests to nodes, so balances do not wait for ethers.
export { Interface, keccak256, Wallet } from 'ethers';
