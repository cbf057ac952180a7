import type { Recipient } from './sendRoutes';

/** An NFT that has been chosen for sending. */
export interface SendNFTItem {
  collectionName: string;
  /** The name and the number within the template, such as "Low Tide #3". */
  assetName: string;
  assetId: string;
  /** The image and the video are IPFS hashes. */
  img?: string;
  video?: string;
}

/** These parameters open the flow at the recipient, with one NFT. */
export type SendNFTRouteParams = { item: SendNFTItem; fromTemplateScreen: true };

export type SendNFTRoutes = {
  ChooseCollection: undefined;
  ChooseTemplate: { collectionTitle: string; collectionName: string };
  ChooseAssets: { collectionName: string; templateId: string };
  AddNFTRecipient: undefined;
  ConfirmSendingNFT: { recipient: Recipient };
  SendingNFTResult: { title: string };
};

export type NFTTemplateRoutes = {
  NFTTemplateMain: undefined;
  NFTFullscreenImage: {
    /** The width divided by the height. */
    aspectRatio: number;
    /** The image's frame on the template's screen, where its animation begins and ends. */
    origin: { left: number; top: number; width: number; height: number };
  };
};
