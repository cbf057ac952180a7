import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { buildIPFSUrl, imageSources } from '@/components/nft/media';
import { EItemRowTypes, ItemRow } from '@/components/UI/ItemRow';
import { creatorText } from '@/lib/creatorText';
import { Colors, FontFamily } from '@/theme/theme';

interface Props extends ComponentProps<typeof ItemRow> {
  /** IPFS hashes of the media. If there are both, the video is shown. */
  image?: string;
  video?: string;
  isDark?: boolean;
}

/** An `ItemRow` that shows the image or video of an NFT. */
export function NftRow({ image, video, isDark, ...row }: Props) {
  const { source, ...fallbacks } = imageSources(image);
  return (
    <ItemRow
      type={EItemRowTypes.nft}
      iconSource={source}
      {...fallbacks}
      videoSource={video ? { uri: buildIPFSUrl(video) } : undefined}
      titleStyle={[styles.title, isDark && styles.light]}
      wrapperStyles={isDark && styles.clear}
      innerStyles={isDark && styles.darkLine}
      {...row}
    />
  );
}

/**
 * Returns a title like "Low Tide #3" with the asset's number within its template. A long name stays whole, because only
 * its end may tell two NFTs apart, such as the tickets of two seats.
 */
export const mintTitle = (name: string | undefined, mint: string | undefined): string =>
  `${creatorText(name)} #${mint ?? ''}`;

const styles = StyleSheet.create({
  title: { fontFamily: FontFamily.inter.medium },
  light: { color: Colors.white },
  clear: { backgroundColor: Colors.transparent },
  darkLine: { borderBottomColor: Colors.darkCharcoalGray },
});
