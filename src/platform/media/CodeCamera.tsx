import { lazy, Suspense } from 'react';
import { StyleSheet } from 'react-native';

export interface CodeCameraProps {
  /** Called many times a second with the text of the visible QR code. */
  onCode: (text: string) => void;
}

const Camera = lazy(async () => ({ default: (await import('expo-camera')).CameraView }));
const settings = { barcodeTypes: ['qr' as const] };

/** Fills its parent with the live image of the rear camera. It has not been tried on a device. */
export const CodeCamera = ({ onCode }: CodeCameraProps) => (
  <Suspense fallback={null}>
    <Camera
      facing="back"
      barcodeScannerSettings={settings}
      onBarcodeScanned={({ data }) => onCode(data)}
      style={StyleSheet.absoluteFill}
    />
  </Suspense>
);
