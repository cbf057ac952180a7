/*
 * Shows QR codes of a short name and of a long address at the same size, so the longer value needs
 * finer modules.
 */
import { QRCode } from '@/components/UI/QRCode';

export const AccountName = () => (
  <QRCode value="alice" size={205} quietZone={20} label="Account" style={{ width: 205 }} />
);

export const LongAddress = () => (
  <QRCode
    value="X-tavro1zq7m4k3v9w8h2n5x6c7v8b9n0m1a2s3d4f5g6h"
    size={205}
    quietZone={20}
    label="Address"
    style={{ width: 205 }}
  />
);
