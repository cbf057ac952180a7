import { BN } from './bn';

const fractionOf = (unit: BN, divisor: number) => unit.div(new BN(divisor));

// Amounts in base units of TAVRO, which these names call AVAX. It has 9 decimals on the X-Chain and the
// P-Chain.
export const ONEAVAX = new BN(1_000_000_000);
export const DECIAVAX = fractionOf(ONEAVAX, 10);
export const CENTIAVAX = fractionOf(ONEAVAX, 100);
export const MILLIAVAX = fractionOf(ONEAVAX, 1_000);
export const MICROAVAX = fractionOf(ONEAVAX, 1_000_000);
export const NANOAVAX = fractionOf(ONEAVAX, 1_000_000_000);

// The smallest unit of the C-Chain, which is the unit of gas prices.
export const WEI = new BN(1);
export const GWEI = WEI.mul(new BN(1_000_000_000));

/** One gwei of the C-Chain, in base units of the X-Chain and the P-Chain. */
export const AVAXGWEI = NANOAVAX.clone();
/** The maximum stake of a validator, including all delegations. */
export const AVAXSTAKECAP = ONEAVAX.mul(new BN(3_000_000));
