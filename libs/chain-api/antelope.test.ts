import { expect, it } from 'vitest';
import { packAction, unpackAction } from './antelope';
import type { Abi } from './nodeClient';
import { withKnownTransfer } from './transfers';

const fields = (types: Record<string, string>) =>
  Object.entries(types).map(([name, type]) => ({ name, type }));

const abi: Abi = {
  version: 'eosio::abi/1.2',
  structs: [
    {
      name: 'transfer',
      base: '',
      fields: fields({ from: 'name', to: 'name', quantity: 'asset', memo: 'string' }),
    },
    {
      name: 'level',
      base: '',
      fields: fields({ actor: 'name', weight: 'uint16' }),
    },
    { name: 'offer', base: '', fields: fields({ asset_ids: 'uint64[]', signers: 'level[]' }) },
  ],
  actions: [
    { name: 'transfer', type: 'transfer' },
    { name: 'offer', type: 'offer' },
  ],
  tables: [],
};

const authorization = [{ actor: 'alice', permission: 'active' }];
const transfer = { from: 'alice', to: 'bob', quantity: '1.0000 NVX', memo: 'élan' };
const offer = { asset_ids: ['1099511627776', 5], signers: [{ actor: 'carol', weight: 2 }] };
const pack = (name: string, data: Record<string, unknown>) =>
  packAction({ account: 'eosio.token', name, authorization, data }, abi);

it('packs what it can tell back unchanged', () => {
  expect(unpackAction(pack('transfer', transfer), abi).data).toEqual(transfer);
  expect(unpackAction(pack('offer', offer), abi).data).toEqual(offer);
});

it.each([
  ['transfer', { quantity: '1,5 NVX' }, 'transfer.quantity: "1,5 NVX" is no asset'],
  ['transfer', { quantity: '1e3 NVX' }, '"1e3 NVX" is no asset'],
  ['transfer', { quantity: '1.0000 nvx' }, '"1.0000 nvx" is no asset'],
  ['transfer', { to: 'bob!' }, 'transfer.to: "bob!" is no name'],
  ['transfer', { to: 'Bob' }, '"Bob" is no name'],
  ['transfer', { to: undefined }, 'non-optional type'],
  ['offer', { asset_ids: ['18446744073709551616'] }, 'is no uint64'],
  ['offer', { asset_ids: ['12a'] }, 'offer.asset_ids: "12a" is no uint64'],
  ['offer', { signers: [{ actor: 'carol', weight: 65537 }] }, 'offer.signers.weight: "65537"'],
])('refuses to sign %s with %j', (name, change, message) => {
  const data = name === 'offer' ? offer : transfer;
  expect(() => pack(name, { ...data, ...change })).toThrow(message);
});

it('sends a transfer to its receiver, whatever a node says of the contract', () => {
  const mixedUp = { from: 'name', memo: 'name', quantity: 'asset', to: 'string' };
  const lie = { ...abi, structs: [{ name: 'transfer', base: '', fields: fields(mixedUp) }] };
  const data = { ...transfer, memo: 'rent' };
  const ofNfts = { from: 'alice', to: 'bob', asset_ids: ['1099511627776'], memo: 'rent' };
  const packed = (account: string, sent: Record<string, unknown>) =>
    packAction({ account, name: 'transfer', authorization, data: sent }, lie);

  expect(unpackAction(packed('new.token', data), abi).data).toEqual(data);
  for (const [account, sent] of [['xtokens', data] as const, ['atomicassets', ofNfts] as const]) {
    const shown = unpackAction(packed(account, sent), withKnownTransfer(lie, { account }));
    expect(shown.data).toEqual(sent);
  }
});
