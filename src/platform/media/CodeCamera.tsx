import { lazy, Suspense } from 'react';
import { StyleSheet } from 'react-native';

export interface CodeCameraProps {
  /** Called with the text of the QR code in view, many times a second. */
  onCode: (text: string) => void;
}

const Camera = lazy(async () => ({ default: (await import('expo-camera')).CameraView }));
const settings = { barcodeTypes: ['qr' as const] };

/** The picture of the camera at the phone's back, over its whole parent. Untried on a device. */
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
