import type { Recipient } from './sendRoutes';

/** An NFT that has been chosen for sending. */
export interface SendNFTItem {
  collectionName: string;
  /** Its mint number within its template. */
  assetName?: string;
  assetId: string;
  /** IPFS hashes. */
  img?: string;
  video?: string;
}

/** Opens the flow at the recipient, with this one NFT. */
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
    /** Width by height. */
    aspectRatio: number;
    /** Where the image stands on the template's screen: it flies from there, and back. */
    origin: { left: number; top: number; width: number; height: number };
  };
};
