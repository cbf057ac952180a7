/*
 * Reads staking data: the staked amount comes from the open wallet, the validators, minimum stakes
 * and supply from the P-Chain of the given network, and the validators' names from a separate web
 * service.
 */
import { readOr } from '@libs/http/readOr';
import type { TavroNetwork } from '@libs/tavro-client/kit/network';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { TAVRO_VALIDATORS_URL } from '@/services/networks/endpoints';
import type { MinStakeAmounts, PChainValidator, ValidatorsMetadata } from '@/types/staking';
import { KeyWalletRepository } from '../keyWallet/keyWalletRepository';
import { readResponse } from '../webServices/readResponse';

export class StakingRepository extends KeyWalletRepository<TavroWallet> {
  constructor(private readonly network: TavroNetwork) {
    super();
  }

  /**
   * Without an open wallet the result is '0' instead of an error. The string counts the chain's
   * smallest units, so it must not be shown as coins.
   */
  async getStakedBalance(): Promise<string> {
    return this.wallet ? (await this.wallet.getStake()).staked.toString() : '0';
  }

  getValidatorsMetadata(): Promise<ValidatorsMetadata> {
    return readOr({ validators: [] }, 'Error while fetching validators metadata', () =>
      readResponse(TAVRO_VALIDATORS_URL, ({ validatorNames }) => validatorNames),
    );
  }

  async getCurrentValidators(): Promise<PChainValidator[]> {
    return (await this.network.P.getCurrentValidators()).validators;
  }

  getMinStake(): Promise<MinStakeAmounts> {
    return this.network.P.getMinStake();
  }

  async getCurrentSupply(): Promise<string> {
    return (await this.network.P.getCurrentSupply()).toString();
  }
}
