import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useObs } from '#/base/observable';
import type { StreamViewProps } from './stream_view';
import { pictureOf } from './textures';

/** Shows the picture that a texture id stands for; below 0 nothing. */
export function StreamView({ textureId, style }: StreamViewProps) {
  const { media, whole, mirrored } = useObs(pictureOf(textureId));
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const element = video.current;
    if (!element) return;
    element.srcObject = media ?? null;
    if (media) element.play().catch(() => {}); // the next picture was faster
  }, [media]);
  if (textureId < 0) return null;
  return (
    <View style={[{ overflow: 'hidden' }, style]}>
      <video
        ref={video}
        muted
        playsInline
        disablePictureInPicture // otherwise Firefox lays a button over the picture
        style={{
          width: '100%',
          height: '100%',
          objectFit: whole ? 'contain' : 'cover',
          transform: mirrored ? 'scaleX(-1)' : undefined,
        }}
      />
    </View>
  );
}
