/** An independent copy of what JSON can hold; absent members are dropped. */
export const deepCopy = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));
