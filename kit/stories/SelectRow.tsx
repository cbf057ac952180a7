import { useState } from 'react';
import { CurrencyIcon } from '@/components/Icons/CurrencyIcon';
import { FaceIcon } from '@/components/Icons/FaceIcon';
import { ESelectType, SelectRow } from '@/screens/settings/SelectRow';

const noop = () => {};

export const WithArrow = () => (
  <>
    <SelectRow title="Currency" rightTitle="EUR" icon={<CurrencyIcon />} callback={noop} />
    <SelectRow
      title="A title that needs half of the row"
      rightTitle="and a chosen value of the same length"
      callback={noop}
    />
    <SelectRow title="Being changed" type={ESelectType.pending} disabled callback={noop} />
  </>
);

export const Switches = () => {
  const [isOn, setOn] = useState(true);
  const { toggle } = ESelectType;
  return (
    <>
      <SelectRow
        title="Biometrics"
        icon={<FaceIcon />}
        type={toggle}
        selected={isOn}
        callback={setOn}
      />
      <SelectRow title="Fixed" type={toggle} selected disabled callback={noop} />
    </>
  );
};

export const Choices = () => {
  const [chosen, choose] = useState('USD ($)');
  return ['USD ($)', 'EUR (€)', 'XYZ'].map((title) => (
    <SelectRow
      key={title}
      title={title}
      type={ESelectType.select}
      selected={title === chosen}
      disabled={title === chosen}
      callback={() => choose(title)}
    />
  ));
};
