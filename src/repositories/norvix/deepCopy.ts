/** Returns a deep copy of plain data. Undefined members are dropped, as in JSON. */
export const deepCopy = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));
