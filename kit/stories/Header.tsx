/*
 * Shows the header in its dark and light variants, with long titles, and without anything at its
 * sides. The stories share one helper for the left button and pass it the colour: white by
 * default, black together with light.
 */
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Header } from '@/components/UI/Header';
import { Text } from '@/components/UI/Text';
import { Colors } from '@/theme/theme';

/**
 * This is called as a function and returns an element; it is not a component.
 */
const back = (color: string) => (
  <ButtonIcon icon={<SmallArrowLeftIcon color={color} />} accessibilityLabel="Back" />
);

export const Dark = () => <Header title="Send" headerLeft={back(Colors.white)} />;
export const Light = () => (
  <Header
    light
    title="Staking rewards"
    headerLeft={back(Colors.black)}
    headerRight={<CrossIcon />}
  />
);
export const LongText = () => (
  <Header
    title="The rewards of all validators that you have delegated to since the beginning"
    headerLeft={back(Colors.white)}
  />
);
/**
 * The title is an element here, while LongText passes a plain string of similar length.
 */
export const ElementAsTitle = () => (
  <Header
    light
    title={<Text>The rewards of all validators that you have delegated to</Text>}
    headerLeft={back(Colors.black)}
  />
);
export const WithoutButtons = () => <Header title="Between two spacers" />;
