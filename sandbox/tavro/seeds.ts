/** Wallets on both Tavro networks. Never use one for real money. */
export const tavroSeeds = {
  tara: {
    shows: 'months of history, a running and a finished delegation, locked outputs',
    secret:
      'gospel attract clean mom dress warm arrive boy another swear destroy hotel giant piano announce feel people bag summer prepare olympic protect glimpse pudding',
  },
  theo: {
    shows: 'one key with 100 TAVRO on the X-Chain, 50 on the P-Chain and 10 on the C-Chain',
    secret: 'PrivateKey-gZrxu71san3zY1eR6CyVQUwfaMQEiE2hWMVahKprYFM4NC1xU',
  },
};
