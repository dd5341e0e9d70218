import { useEffect } from 'react';
import { beforeNextFrame } from '#/base/frame';

let painted = () => {};

/** The first page is in sight. Until then nothing is loaded but what it needs. */
export const firstPaint = new Promise<void>((done) => {
  painted = done;
});

/** A browser also runs what its pages share only after the first one's own scripts. */
const scriptsRun = new Promise<void>((done) => {
  if (globalThis.document?.readyState === 'interactive') document.addEventListener('DOMContentLoaded', () => done());
  else done();
});

/** For the view around all pages. */
export const useFirstPaint = () =>
  useEffect(() => beforeNextFrame(() => setTimeout(() => scriptsRun.then(painted))), []);
