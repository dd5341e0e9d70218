import { useEffect } from 'react';
import { afterNextFrame } from '#/base/frame';

let painted = () => {};

/** The first view is in sight. Until then nothing is loaded but what it needs. */
export const firstPaint = new Promise<void>((done) => {
  painted = done;
}).then(loadShared);

/** For that view. */
export const useFirstPaint = () => useEffect(() => afterNextFrame(painted), []);

/** An exported page names the file of what all others share: see scripts/export.mjs. */
function loadShared() {
  const file = globalThis.document?.querySelector<HTMLLinkElement>('link#shared');
  if (!file) return;
  return new Promise<void>((done, fail) => {
    const script = Object.assign(document.createElement('script'), { src: file.href, onload: done, onerror: fail });
    document.head.append(script);
  });
}
