// @noble/curves prepares threshold signatures (FROST) for each curve when it is loaded. The wallet uses
// none, so this stub saves the time.
module.exports = { createFROST: () => ({}) };
