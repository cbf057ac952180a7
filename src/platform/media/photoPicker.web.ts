import { simulatedPhone } from '../simulatedPhone';
import { fitWithin } from './fitWithin';
import type { PickPhoto } from './photoPicker';

const chooseFile = (): Promise<Blob | undefined> =>
  new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), {
      type: 'file',
      accept: 'image/*',
    });
    input.addEventListener('change', () => resolve(input.files?.[0]));
    input.addEventListener('cancel', () => resolve(undefined));
    input.click();
  });

export const pickPhoto: PickPhoto = async ({ maxSize, quality }) => {
  const file = await (simulatedPhone ? simulatedPhone.choosePhoto(chooseFile) : chooseFile());
  if (!file) return undefined;
  const image = await createImageBitmap(file);
  const canvas = Object.assign(document.createElement('canvas'), fitWithin(image, maxSize));
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser cannot draw images.');
  // Transparent pixels would turn black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, canvas.width, canvas.height);
  image.close();
  return canvas.toDataURL('image/jpeg', quality).split(',')[1];
};
