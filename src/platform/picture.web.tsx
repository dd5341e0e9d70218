import { type CSSProperties, useState } from 'react';
import type { PictureProps } from './picture';

/** Downloads a picture, so that a view can show it at once. False if that fails. */
export const fetchPicture = async (address: string): Promise<boolean> => !!(await measurePicture(address));

/** Downloads a picture and returns its size in pixels. Undefined if that fails. */
export function measurePicture(address: string): Promise<{ width: number; height: number } | undefined> {
  const image = new Image();
  image.src = address;
  return image.decode().then(
    () => ({ width: image.naturalWidth, height: image.naturalHeight }),
    () => undefined,
  );
}

/** Whether the browser has cached the picture. Only known for pictures of the page's own server. */
export const isPictureKept = (address: string): Promise<boolean> =>
  fetch(address, { cache: 'only-if-cached', mode: 'same-origin' }).then(
    ({ ok }) => ok,
    () => false,
  );

/** A picture that fills its parent. Its source can't change: use a key. */
export function Picture({ source, fit, blur = 0, onLoad, onError }: PictureProps) {
  const [drawn, setDrawn] = useState(false);
  // A cached picture is complete from the start, and appears without a transition.
  const show = (image: HTMLImageElement | null) => {
    if (drawn || !image?.complete || !image.naturalWidth) return;
    setDrawn(true);
    onLoad(image.naturalWidth, image.naturalHeight);
  };
  return (
    <img
      ref={show}
      src={(source as { uri?: string }).uri}
      alt=""
      draggable={false}
      onLoad={(event) => show(event.currentTarget)}
      onError={onError}
      style={{ ...filling(blur), objectFit: fit, opacity: drawn ? 1 : 0, transition: 'opacity 150ms' }}
    />
  );
}

/** A blurred picture is larger than its parent, since its edges are transparent. */
function filling(blur: number): CSSProperties {
  const edge = 3 * blur;
  return {
    position: 'absolute',
    left: -edge,
    top: -edge,
    width: `calc(100% + ${2 * edge}px)`,
    height: `calc(100% + ${2 * edge}px)`,
    filter: blur ? `blur(${blur}px)` : undefined,
  };
}
