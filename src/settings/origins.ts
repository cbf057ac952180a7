/** The origins that the settings name. A page's content policy lets it talk to these alone. */
export const originsOf = (settings: WalletSettings): string[] => [
  ...new Set(JSON.stringify(settings).match(/(https?|wss?):\/\/[^/"?]+/g)),
];
