import { readOr } from '@libs/http/readOr';
import type { ChainClient } from '../chainClient';
import type { FioName } from './fioTables';
import type { Row } from './systemTable';

// These API calls exist only on the nodes of FIO.

export const getNFTsByFioAddress = ({ rpc }: ChainClient, fio_address: string) =>
  readOr([], 'getNFTsByFioAddress error', async () => {
    const path = '/v1/chain/get_nfts_fio_address';
    return (await rpc.fetch<{ nfts?: Row[] }>(path, { fio_address })).nfts ?? [];
  });

export const getFIOBalance = ({ rpc }: ChainClient, fio_public_key: string) =>
  readOr(null, 'getFIOBalance error', () =>
    rpc.fetch<Row>('/v1/chain/get_fio_balance', { fio_public_key }),
  );

/** Returns the domains of a key, each with a `name` like the domains that `getDomains` returns. */
export const getFIODomains = ({ rpc }: ChainClient, fio_public_key: string): Promise<FioName[]> =>
  readOr([], 'getFIODomains error', async () => {
    type Domains = { fio_domains?: { fio_domain: string }[] };
    const path = '/v1/chain/get_fio_domains';
    const { fio_domains = [] } = await rpc.fetch<Domains>(path, { fio_public_key });
    return fio_domains.map((domain) => ({ ...domain, name: domain.fio_domain }));
  });

export const getFIOAddressesAndDomains = (
  { constants, post }: ChainClient,
  fio_public_key: string,
) => post<Row>(`${constants.DEFAULT_ENDPOINTS[0]}/v1/chain/get_fio_names`, { fio_public_key });
