import outfitSemiBold from '@expo-google-fonts/outfit/600SemiBold/Outfit_600SemiBold.ttf';
import cyrillicExt from '@fontsource-variable/inter/files/inter-cyrillic-ext-wght-normal.woff2';
import cyrillic from '@fontsource-variable/inter/files/inter-cyrillic-wght-normal.woff2';
import greekExt from '@fontsource-variable/inter/files/inter-greek-ext-wght-normal.woff2';
import greek from '@fontsource-variable/inter/files/inter-greek-wght-normal.woff2';
import latinExt from '@fontsource-variable/inter/files/inter-latin-ext-wght-normal.woff2';
import latin from '@fontsource-variable/inter/files/inter-latin-wght-normal.woff2';
import vietnamese from '@fontsource-variable/inter/files/inter-vietnamese-wght-normal.woff2';
import ranges from '@fontsource-variable/inter/unicode.json';

const interWeights = {
  'Inter-ExtraLight': '200',
  'Inter-Light': '300',
  'Inter-Regular': '400',
  'Inter-Medium': '500',
  'Inter-SemiBold': '600',
  'Inter-Bold': '700',
};

// Each file holds all weights of an alphabet. The browser fetches it when a text first needs it.
const alphabets: [file: string, unicodeRange: string][] = [
  [latin, ranges.latin],
  [latinExt, ranges['latin-ext']],
  [cyrillic, ranges.cyrillic],
  [cyrillicExt, ranges['cyrillic-ext']],
  [greek, ranges.greek],
  [greekExt, ranges['greek-ext']],
  [vietnamese, ranges.vietnamese],
];

let loading: Promise<void> | undefined;

/** Loads Inter for Latin letters. The browser loads all other fonts when a text first needs them. */
export function loadFonts(): Promise<void> {
  loading ??= load().catch((error) => debug.error('The fonts could not be loaded', error));
  return loading;
}

async function load(): Promise<void> {
  // Outfit, which replaces the display font AtiplaND, has only Latin letters. For all others Inter is
  // registered under the same name.
  const faces = { ...interWeights, 'AtiplaND-Semibold': '600' };
  for (const [family, weight] of Object.entries(faces)) {
    for (const [file, unicodeRange] of alphabets) {
      document.fonts.add(new FontFace(family, `url(${file})`, { weight, unicodeRange }));
    }
  }
  // Of several fonts with the same name, browsers use the last registered one that has the letter.
  const display = new FontFace('AtiplaND-Semibold', `url(${outfitSemiBold})`, { weight: '600' });
  document.fonts.add(display);

  const families = Object.keys(interWeights);
  await Promise.all(families.map((family) => document.fonts.load(`16px "${family}"`)));
}
