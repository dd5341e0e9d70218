import { type CSSProperties, useEffect, useRef, useState } from 'react';
import type { ClearFilmProps } from './clear_film';
import { MIXING, PLACING } from './mixing';

/** Plays a film with transparency once, over what its parent shows. */
export function ClearFilm({ src, playing, onEnd, onFail }: ClearFilmProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  /** Not part of the page: browsers report no frames of a video that is on the page but invisible. */
  const [film] = useState(() => Object.assign(document.createElement('video'), { src, playsInline: true }));
  film.onended = onEnd;
  film.onerror = onFail;
  const mixer = useRef<Mixer>(undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: for as long as it is there
  useEffect(() => {
    if (!canvas.current) return;
    if (!('transferControlToOffscreen' in canvas.current && 'VideoFrame' in globalThis)) return onFail(); // an old browser
    const ours = new Mixer(canvas.current, onFail);
    mixer.current = ours;
    return () => ours.close();
  }, []);

  useEffect(() => {
    if (!playing) return;
    let next = 0;
    const draw = () => {
      mixer.current?.draw(film);
      next = film.requestVideoFrameCallback(draw);
    };
    next = film.requestVideoFrameCallback(draw);
    film.play().catch(() => {
      film.muted = true; // browsers refuse sound before the first tap on a page
      film.play().catch(() => {});
    });
    return () => {
      film.cancelVideoFrameCallback(next);
      film.pause();
    };
  }, [playing, film]);

  return <canvas ref={canvas} style={FILL} />;
}

const FILL: CSSProperties = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  objectFit: 'cover',
  pointerEvents: 'none',
};

/** Draws a film's frames on a canvas, in a worker. Frames that come while it is busy are skipped. */
class Mixer {
  readonly #worker = new Worker('/film_mixer.js');
  #isBusy = false;

  constructor(canvas: HTMLCanvasElement, onFail: () => void) {
    this.#worker.onerror = onFail;
    this.#worker.onmessage = () => {
      this.#isBusy = false;
    };
    const drawn = canvas.transferControlToOffscreen();
    this.#worker.postMessage({ canvas: drawn, shaders: [PLACING, MIXING] }, [drawn]);
  }

  draw(film: HTMLVideoElement) {
    if (this.#isBusy) return;
    this.#isBusy = true;
    const picture = new VideoFrame(film);
    this.#worker.postMessage({ picture }, [picture]);
  }

  close() {
    this.#worker.terminate();
  }
}
