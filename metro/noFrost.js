// @noble/curves builds threshold signatures (FROST) for each curve as it loads. The wallet uses none.
module.exports = { createFROST: () => ({}) };
