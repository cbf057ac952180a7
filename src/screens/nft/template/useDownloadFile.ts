import { useRef, useState } from 'react';
import { usePermission } from '@/hooks/usePermission';
import { getErrorMessage } from '@/lib/errors';
import { saveToGallery } from '@/platform/gallery';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { APP_NAME } from '@/types/contractNames';
import { fetchMediaFile } from './mediaFile';

function tellFailure(logged: string, error: unknown): undefined {
  debug.error(logged, getErrorMessage(error));
  toast.error(translate('errors.something_went_wrong'));
}

async function download(url: string, name: string): Promise<void> {
  const file = await fetchMediaFile(url, name).catch((error) =>
    tellFailure('Fetching file error', error),
  );
  if (!file) return;
  try {
    await saveToGallery(file, APP_NAME);
    toast.success(translate('descriptions.successfullyDownloaded'));
  } catch (error) {
    tellFailure('Downloading image error', error);
  }
}

/** Saves an image or a video into the app's album, one at a time. */
export function useDownloadFile() {
  const { storage } = usePermission();
  const [isSaving, setSaving] = useState(false);
  const isRunning = useRef(false);

  async function run(url: string, name: string) {
    if (isRunning.current) return;
    isRunning.current = true;
    setSaving(true);
    await download(url, name);
    isRunning.current = false;
    setSaving(false);
  }
  const save = (url: string, name: string): void =>
    void storage.checkWithRequest(
      () => {},
      () => run(url, name),
    );
  return { save, isSaving };
}
