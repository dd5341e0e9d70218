import { type CSSProperties, useEffect, useRef } from 'react';
import type { VideoProps } from './video';

/** A film that fills its parent, without controls. */
export function Video({ src, playing, loop, muted, fit, onEnd, onFail }: VideoProps) {
  const film = useRef<HTMLVideoElement>(null);

  useEffect(() => {
    if (!playing) return film.current?.pause();
    // Refused where nobody has touched the page yet: the first picture stays. Broken films tell `onError`.
    film.current?.play().catch(() => {});
  }, [playing]);

  return (
    <video
      ref={film}
      src={src}
      loop={loop}
      muted={muted}
      playsInline
      onEnded={onEnd}
      onError={() => onFail?.(new Error(film.current?.error?.message))}
      style={{ ...FILL, objectFit: fit }}
    />
  );
}

const FILL: CSSProperties = { position: 'absolute', inset: 0, width: '100%', height: '100%' };
