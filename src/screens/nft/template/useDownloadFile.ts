/*
 * Downloads a media file and puts it into the gallery, with a toast for the outcome. A call to
 * `save` asks for the storage permission first, and then a single run fetches and stores the file.
 * Failures of both steps are reported within `download`, so its promise resolves either way and
 * the hook can accept the next call.
 */
import { useRef, useState } from 'react';
import { usePermission } from '@/hooks/usePermission';
import { getErrorMessage } from '@/lib/errors';
import { saveToGallery } from '@/platform/media/gallery';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { APP_NAME } from '@/types/appNames';
import { fetchMediaFile } from './mediaFile';

/**
 * The caller's guess at the type of a file. It is only logged: the response determines the type.
 */
export const EFileType = { photo: 'photo', video: 'video' } as const;
export type EFileType = (typeof EFileType)[keyof typeof EFileType];

/**
 * Returns undefined so that, after a failed fetch, `download` finds no file and stops without a
 * second toast.
 */
function reportFailure(logged: string, error: unknown, type: EFileType): undefined {
  debug.error(logged, getErrorMessage(error), type);
  toast.error(translate('errors.something_went_wrong'));
}

async function download(url: string, type: EFileType, name: string): Promise<void> {
  const file = await fetchMediaFile(url, name).catch((error) =>
    reportFailure('Fetching file error', error, type),
  );
  if (!file) return;
  try {
    await saveToGallery(file, APP_NAME);
    toast.success(translate('descriptions.successfullyDownloaded'));
  } catch (error) {
    reportFailure('Downloading image error', error, type);
  }
}

/**
 * Saves images and videos into the app's album. While a file is being saved, further calls are
 * ignored.
 */
export function useDownloadFile() {
  const { storage } = usePermission();
  const [isSaving, setSaving] = useState(false);
  // A ref changes at once, whereas `isSaving` keeps its old value until the next render. Two quick
  // presses could both pass a check of the state.
  const isRunning = useRef(false);

  async function run(url: string, type: EFileType, name: string) {
    if (isRunning.current) return;
    isRunning.current = true;
    setSaving(true);
    // This needs no `finally`, because `download` handles the failures of fetching and saving
    // itself. If it let them through, the flag would stay set and later calls would be ignored.
    await download(url, type, name);
    isRunning.current = false;
    setSaving(false);
  }
  const onDenied = () => {};
  const save = (url: string, type: EFileType, name: string): void =>
    void storage.checkWithRequest(onDenied, () => run(url, type, name));
  return { save, isSaving };
}
