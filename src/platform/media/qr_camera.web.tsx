import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { QrCameraProps } from './qr_camera';

export function QrCamera({ camera, onRead, style }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const read = useRef(onRead);
  read.current = onRead;
  useEffect(() => {
    let stop = () => {};
    let left = false;
    look(video.current as HTMLVideoElement, camera, (text) => read.current(text)).then(
      (end) => {
        stop = end;
        if (left) end();
      },
      (error) => console.warn('No camera to look for codes with:', error),
    );
    return () => {
      left = true;
      stop();
    };
  }, [camera]);
  return (
    <View style={style}>
      <video ref={video} muted playsInline style={{ width: '100%', height: '100%', objectFit: 'cover' }} />
    </View>
  );
}

async function look(video: HTMLVideoElement, camera: QrCameraProps['camera'], onRead: (text: string) => void) {
  const { frameLoop, QRCanvas, rearCamera, selfieCamera } = await import('qr/dom.js');
  const pictures = await (camera === 'front' ? selfieCamera(video) : rearCamera(video));
  const canvas = new QRCanvas();
  const endLoop = frameLoop(async () => {
    const text = await pictures.readFrame(canvas);
    if (typeof text === 'string') onRead(text);
  }, video);
  return () => {
    endLoop();
    pictures.stop();
  };
}
