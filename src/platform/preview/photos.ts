import { base64 } from '@scure/base';
import { ask } from './dialog';

/** The colours of each photo's sky, from top to bottom. */
const skies = { Sunset: ['#5b2a86', '#ff8a4c'], Morning: ['#2f80ed', '#b9f9ea'] } as const;
const OWN_FILE = 'A file of this computer …';

/** Renders a photo of a hill under the sun, as large as those of a phone's camera. */
function paint([top, bottom]: readonly [string, string]): Blob {
  const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 });
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser cannot draw images.');
  const sky = context.createLinearGradient(0, 0, 0, 2400);
  sky.addColorStop(0, top);
  sky.addColorStop(1, bottom);
  const shapes = [
    [sky, 'M0 0H4000V3000H0Z'],
    ['#ffe9a8', 'M1500 1600a600 600 0 1 0 1200 0a600 600 0 1 0-1200 0'],
    ['#17203a', 'M0 2300Q1300 1500 2400 2100T4000 2000V3000H0Z'],
  ] as const;
  for (const [colour, outline] of shapes) {
    context.fillStyle = colour;
    context.fill(new Path2D(outline));
  }
  // `toBlob` waits for idle time, which may never come on a busy computer.
  const [, encoded = ''] = canvas.toDataURL('image/jpeg').split(',');
  return new Blob([new Uint8Array(base64.decode(encoded))], { type: 'image/jpeg' });
}

/** Shows the photo library of the simulated phone. */
export async function choosePhoto(
  chooseFile: () => Promise<Blob | undefined>,
): Promise<Blob | undefined> {
  const choice = await ask({ title: 'Photos', choices: ['Sunset', 'Morning', OWN_FILE, 'Cancel'] });
  if (choice === 'Cancel') return undefined;
  return choice === OWN_FILE ? chooseFile() : paint(skies[choice]);
}
