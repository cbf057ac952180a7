import { links } from './links';

interface PopUp {
  url: string;
  name: string;
  width: number;
  height: number;
}

/** Opens a page in a small window beside the app. On phones this does the same as `links.open`. */
export const openPopUp = ({ url }: PopUp): Promise<void> => links.open(url);
