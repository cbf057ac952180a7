import { Text } from 'react-native';
import { Sheet } from '@/components/UI/overlay/Sheet';

interface Props {
  isOpen: boolean;
  onClose: () => void;
}

export const SelectAccountModal = (props: Props) => (
  <Sheet {...props} label="Accounts">
    <Text>SelectAccountModal</Text>
  </Sheet>
);
