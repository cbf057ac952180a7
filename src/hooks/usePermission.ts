import { openAppSettings } from '@/platform/device/app';
import { type PermissionKind, permissions } from '@/platform/device/permissions';
import { androidApiLevel, target } from '@/platform/target';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';

type Callback = () => void;

interface PermissionHandle {
  permission: PermissionKind;
  /** Whether the permission counts as granted without asking the user. */
  shouldNotRequestPermission: boolean;
  /** Asks the user without checking the current status first. */
  request(onDenied: Callback, onGranted: Callback): Promise<void>;
  /** Asks the user only if the permission has not been decided yet. */
  checkWithRequest(onDenied: Callback, onGranted: Callback): Promise<void>;
}

/** Since Android 11 an app can save its own images without a permission, as can a browser. */
const canSaveWithoutPermission = target === 'web' || androidApiLevel > 29;

function createHandle(kind: PermissionKind, shouldNotRequestPermission = false): PermissionHandle {
  const permission = permissions[kind];

  function offerSettings(onDenied: Callback) {
    confirmAlert(
      translate(`permissions.${kind}.deniedTitle`),
      translate(`permissions.${kind}.deniedSubtitle`),
      [
        { text: translate('cancel'), style: EConfirmButtonStyle.cancel, onPress: onDenied },
        {
          text: translate('permissions.openSettings'),
          onPress: () => {
            openAppSettings().catch((error) =>
              debug.error('The settings could not be opened', error),
            );
            onDenied();
          },
        },
      ],
    );
  }

  async function request(onDenied: Callback, onGranted: Callback) {
    const status = await permission.request();
    if (status === 'granted') onGranted();
    else if (status === 'blocked') offerSettings(onDenied);
    else onDenied();
  }

  return {
    permission: kind,
    shouldNotRequestPermission,
    request,
    async checkWithRequest(onDenied, onGranted) {
      const status = shouldNotRequestPermission ? 'granted' : await permission.check();
      if (status === 'granted') return onGranted();
      if (status === 'denied') return request(onDenied, onGranted);
      if (status === 'blocked') return offerSettings(onDenied);
      toast.error(translate(`permissions.${kind}.unavailable`));
      onDenied();
    },
  };
}

const handles = {
  camera: createHandle('camera'),
  storage: createHandle('storage', canSaveWithoutPermission),
  contacts: createHandle('contacts'),
};

/**
 * Checks and requests the permissions that the user must grant. One of the two callbacks is always
 * called.
 */
export const usePermission = () => handles;
