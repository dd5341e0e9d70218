/*
 * Shows the camera in a video element and looks for a QR code in it five times a second. The
 * effect opens the camera, starts the timer and undoes both when `camera` changes or the view goes
 * away.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { QrCameraProps } from './qr_camera';
import { qrCodeIn } from './qr_code';

export function QrCamera({ camera, onRead, style }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const read = useRef(onRead);
  // The timer reads the newest `onRead` from here, so a new callback doesn't reopen the camera.
  read.current = onRead;

  useEffect(() => {
    const view = video.current;
    if (!view) return;
    const opening = navigator.mediaDevices.getUserMedia({
      video: {
        facingMode: camera === 'front' ? 'user' : 'environment',
        width: { ideal: 1280 },
        height: { ideal: 720 },
      },
    });
    opening.then(
      (pictures) => {
        view.srcObject = pictures;
      },
      (error) => console.warn('No camera to look for codes with:', error),
    );
    const timer = setInterval(async () => {
      // Until the first picture arrives the size is 0, for which `qrCodeIn` gives undefined.
      const text = await qrCodeIn(view, view.videoWidth, view.videoHeight);
      if (text) read.current(text);
    }, 200);
    return () => {
      clearInterval(timer);
      // The view may go before the camera has opened, so the tracks are stopped through the
      // promise.
      opening.then(
        (pictures) => {
          for (const track of pictures.getTracks()) track.stop();
        },
        () => {},
      );
    };
  }, [camera]);

  return (
    <View style={style}>
      <video
        ref={video}
        autoPlay
        muted
        playsInline
        disablePictureInPicture
        style={{ width: '100%', height: '100%', objectFit: 'cover' }}
      />
    </View>
  );
}
