import { links } from './links';

interface PopUp {
  url: string;
  /** The same name uses the same window again. */
  name: string;
  width: number;
  height: number;
}

/** Opens a page in a small window beside the app. Phones have none: there the system opens it. */
export const openPopUp = ({ url }: PopUp): Promise<void> => links.open(url);
