/** What a `Pressable` needs in the browser to feel as on a phone, and to serve the keyboard. */
export const pressing = {};

/** The same for a link within a text. */
export const onLinkKey = (_open: () => void) => ({});
