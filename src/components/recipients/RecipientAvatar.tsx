import { getAvatarSource } from '@/components/UI/avatarSource';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { defaultUserAvatar } from '@/components/UI/imageSource';
import type { Recipient } from '@/types/sendRoutes';

export const RecipientAvatar = ({ recipient, size }: { recipient: Recipient; size: number }) => (
  <ImageWithPreloader
    source={getAvatarSource(recipient.avatar)}
    fallbackSource={defaultUserAvatar}
    imageStyle={{ width: size, height: size, borderRadius: size / 2 }}
  />
);
