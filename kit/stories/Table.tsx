import { View } from 'react-native';
import { Table } from '@/components/UI/Table';
import { Colors } from '@/theme/theme';

const address = '0x8ba1f109551bD432803012645Ac136ddd64DBA72';
const rows = [
  { key: 'Chain', values: [{ value: 'Ethereum' }] },
  {
    key: 'Recipient',
    values: [{ value: address, numberOfLines: 1, ellipsizeMode: 'middle' as const }],
  },
  {
    key: 'Rewards',
    values: [{ value: '12.5 TAVRO' }, { value: '~ $24.10' }, { value: '12.5 TAVRO' }],
  },
  { key: 'Message', values: [{ value: `Sign in with ${address}` }] },
];

export const Default = () => <Table rows={rows} />;
export const Light = () => (
  <View style={{ padding: 10, backgroundColor: Colors.black }}>
    <Table rows={rows} light />
  </View>
);
export const OneRow = () => <Table rows={rows.slice(0, 1)} />;
export const LongLabels = () => (
  <Table
    rows={[
      { key: 'Voraussichtliche Netzwerkgebühren', values: [{ value: '0.00012345 ETH' }] },
      { key: 'Empfängeradresse auf der X-Chain', values: rows[1]?.values ?? [] },
    ]}
  />
);
