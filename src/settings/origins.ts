/** Returns all origins in the settings. The content security policy allows requests to these only. */
export const originsOf = (settings: WalletSettings): string[] => [
  ...new Set(JSON.stringify(settings).match(/(https?|wss?):\/\/[^/"?]+/g)),
];
