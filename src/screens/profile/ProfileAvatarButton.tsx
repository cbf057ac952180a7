import { useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { CameraIcon } from '@/components/Icons/CameraIcon';
import { CircleButtonIcon } from '@/components/UI/CircleButtonIcon';
import { pickPhoto } from '@/platform/media/photoPicker';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** The largest width and height in pixels. The image is small because it is stored on the chain. */
const AVATAR_MAX_WIDTH = 250;

interface Props {
  /** Receives a JPEG file in base64. */
  setAvatar(avatar: string): void;
  setError(text: string): void;
  isUpdating: boolean;
}

/** The camera button at the corner of the avatar. */
export function ProfileAvatarButton({ setAvatar, setError, isUpdating }: Props) {
  const translate = useTranslation();
  const [isProcessing, setProcessing] = useState(false);
  const pick = async () => {
    setProcessing(true);
    setError('');
    try {
      const photo = await pickPhoto({ maxSize: AVATAR_MAX_WIDTH, quality: 0.8 });
      if (photo) setAvatar(photo);
    } catch {
      setError(translate('profile.unreadablePhoto'));
    }
    setProcessing(false);
  };
  return (
    <CircleButtonIcon
      size={32}
      icon={isProcessing ? <ActivityIndicator size="small" color={Colors.white} /> : <CameraIcon />}
      onPress={pick}
      isDisabled={isProcessing || isUpdating}
      style={styles.button}
      accessibilityLabel={translate('profile.changePhoto')}
      testID="ProfileSettings-CameraButton"
    />
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    borderWidth: 2,
    borderColor: Colors.white,
    backgroundColor: Colors.black,
  },
});
