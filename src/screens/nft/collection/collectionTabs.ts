export const ECollectionDetailsTabs = { items: 'items', activity: 'activity' } as const;
