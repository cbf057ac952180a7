import { base64 } from '@scure/base';

const PNG_SIGNATURE = 0x89504e47;
/** The type of a PNG file's first chunk, which contains the size. */
const IHDR = 0x49484452;

/** The markers of the JPEG segments that may precede the size: tables, restart interval, metadata, comment. */
const isOtherSegment = (marker: number) =>
  [0xffc4, 0xffcc, 0xffdb, 0xffdd, 0xfffe].includes(marker) || (marker & 0xfff0) === 0xffe0;

function readSize(file: DataView): [width: number, height: number] | undefined {
  if (file.getUint32(0) === PNG_SIGNATURE) {
    return file.getUint32(12) === IHDR ? [file.getUint32(16), file.getUint32(20)] : undefined;
  }
  // The segments of a JPEG file begin with a marker and their length. Decoders also accept other bytes
  // between them. Such a file is refused here, since it could hide its size.
  let at = 2;
  while (isOtherSegment(file.getUint16(at))) at += 2 + file.getUint16(at + 2);
  const isFrame = (file.getUint16(at) & 0xfff0) === 0xffc0;
  return isFrame ? [file.getUint16(at + 7), file.getUint16(at + 5)] : undefined;
}

/** Returns the width and height of a PNG or JPEG file in base64, or undefined if its header names none. */
export function readImageSize(data: string): [width: number, height: number] | undefined {
  try {
    return readSize(new DataView(base64.decode(data).buffer));
  } catch {
    return undefined; // The base64 is invalid, or the file ends before its size.
  }
}
