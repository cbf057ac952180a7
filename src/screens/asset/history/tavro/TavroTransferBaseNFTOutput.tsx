/*
 * Counts the NFTs of a transfer by group and renders one translated line per group, or nothing for
 * an empty summary.
 */
import { Text } from '@/components/UI/Text';
import { mapObj } from '@/lib/mapObj';
import { useTranslation } from '@/translations/translate';
import { rowStyles } from './TavroRow';

/** Shows how many NFTs of each group a transfer has moved. */
export function TavroTransferBaseNFTOutput({ summary }: { summary: { groupID: number }[] }) {
  const translate = useTranslation();
  const counts: Record<number, number> = {};
  // The group ids 7, 7 and 9 give { 7: 2, 9: 1 }, and so two lines.
  for (const { groupID } of summary) counts[groupID] = (counts[groupID] ?? 0) + 1;
  return mapObj(counts, (count: number, groupID) => (
    <Text key={groupID} style={rowStyles.main}>
      {translate('nft', { count })}
    </Text>
  ));
}
