import { ActivityIndicator } from 'react-native';
import { DownloadIcon } from '@/components/Icons/DownloadIcon';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { BarButton } from '../PinnedBar';
import { type EFileType, useDownloadFile } from './useDownloadFile';

export interface DisplayedFile {
  /** The file's URL, or undefined if there is nothing to save. */
  url?: string;
  type: EFileType;
  name: string;
}

export function DownloadButton({ file, color }: { file: DisplayedFile; color: string }) {
  const translate = useTranslation();
  const { save, isSaving } = useDownloadFile();
  const { url, type, name } = file;
  return (
    <BarButton
      icon={
        isSaving ? (
          <ActivityIndicator color={color} />
        ) : (
          <DownloadIcon size={24} color={url ? color : Colors.philippineSilver} />
        )
      }
      onPress={() => url && save(url, type, name)}
      isDisabled={!url}
      accessibilityLabel={translate('titles.download')}
    />
  );
}
