import { CameraView } from 'expo-camera';
import type { StyleProp, ViewStyle } from 'react-native';

export interface QrCameraProps {
  camera: 'front' | 'back';
  /** Called for every picture in which there is a code. */
  onRead: (text: string) => void;
  style?: StyleProp<ViewStyle>;
}

/** The live picture of a camera that looks for QR codes. Ask for the permission first. */
export function QrCamera({ camera, onRead, style }: QrCameraProps) {
  return (
    <CameraView
      style={style}
      facing={camera}
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => onRead(data)}
    />
  );
}
