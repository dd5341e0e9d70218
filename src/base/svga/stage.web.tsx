import { type CSSProperties, useLayoutEffect, useMemo, useRef } from 'react';
import { Obs, useObs } from '#/base/observable';
import { useShown } from '#/base/shown';
import { type Draw, type Fit, frameAt, type Layer, layersOf, placed } from '#/base/svga/layers';
import type { Replacement } from '#/base/svga/load';
import type { Matrix } from '#/base/svga/movie';
import { paint } from '#/base/svga/paint';
import { fetchPicture, type Picture } from '#/base/svga/pictures';
import type { Scene } from '#/base/svga/player';

export interface StageProps {
  scene: Scene;
  fit: Fit;
  replace: Record<string, Replacement>;
}

/** Draws a movie on canvases: React only hears of the frames where the app draws into them. */
export function Stage({ scene, fit, replace }: StageProps) {
  const box = useRef<HTMLDivElement>(null);
  const frame = useMemo(() => new Obs(0), []);
  const shown = useShown();
  const latest = useRef(replace);
  latest.current = replace;
  const kinds = Object.entries(replace).map(([key, value]) => (typeof value === 'string' ? key + value : key));
  // biome-ignore lint/correctness/useExhaustiveDependencies: a drawing function may be a new one at every render
  const layers = useMemo(() => layersOf(scene.movie, latest.current), [scene.movie, kinds.join()]);

  useLayoutEffect(() => {
    if (!box.current || !shown) return;
    const show = new Show(box.current, scene, layers, fit, frame);
    for (const [key, value] of Object.entries(latest.current)) if (typeof value === 'string') show.exchange(key, value);
    return () => show.end();
  }, [scene, layers, fit, shown, frame]);

  return (
    <div ref={box} style={FILL}>
      {layers.map((layer, i) =>
        layer.draw ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: layers never change their order
          <div key={i} style={SLOT}>
            <Slot frame={frame} draw={() => (latest.current[layer.sprites[0].image] as Draw)(frame.value)} />
          </div>
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: layers never change their order
          <canvas key={i} style={FILL} />
        ),
      )}
    </div>
  );
}

function Slot({ frame, draw }: { frame: Obs<number>; draw: () => ReturnType<Draw> }) {
  useObs(frame);
  return draw();
}

const FILL: CSSProperties = { position: 'absolute', inset: 0, width: '100%', height: '100%', overflow: 'hidden' };
const SLOT: CSSProperties = { position: 'absolute', left: 0, top: 0, transformOrigin: '0 0', visibility: 'hidden' };

/** All that are seen share one loop. */
const running = new Set<Show>();
let loop = 0;

function tick(now: number) {
  for (const show of running) show.draw(now);
  loop = running.size ? requestAnimationFrame(tick) : 0;
}

/** Milliseconds between two frames from which on a picture is too much for the machine, and how many of them tell. */
const SLOW = 24;
const SLOW_FRAMES = 6;
/** Square points. What is smaller costs little, however fine it is drawn. */
const LARGE = 90_000;

class Show {
  #drawn = -1;
  /** As many dots a point as the glass has, up to two; one where the machine can't keep up: motion matters more. */
  #dots = Math.min(globalThis.devicePixelRatio || 1, 2);
  #last = 0;
  #slowFrames = 0;
  #pictures: ReadonlyMap<string, Picture>;
  readonly #resized = new ResizeObserver(() => this.#fill());
  readonly #seen = new IntersectionObserver((entries) => this.#run(entries.at(-1)?.isIntersecting ?? false));

  constructor(
    readonly box: HTMLElement,
    readonly scene: Scene,
    readonly layers: readonly Layer[],
    readonly fit: Fit,
    readonly frame: Obs<number>,
  ) {
    this.#pictures = scene.movie.pictures;
    this.#resized.observe(box);
    this.#seen.observe(box);
  }

  async exchange(key: string, address: string) {
    try {
      const picture = await fetchPicture(address);
      this.#pictures = new Map(this.#pictures).set(key, picture);
      this.#drawn = -1;
    } catch {
      // The movie's own picture stays.
    }
  }

  end() {
    this.#run(false);
    this.#resized.disconnect();
    this.#seen.disconnect();
  }

  draw(now: number) {
    this.#keepUp(now - this.#last);
    this.#last = now;
    const { movie, once, startedAt } = this.scene;
    const index = frameAt(movie, once, startedAt, now);
    if (index === this.#drawn) return;
    this.#drawn = index;
    const { clientWidth, clientHeight } = this.box;
    const place = placed(movie, this.fit, clientWidth, clientHeight);
    this.layers.forEach((layer, i) => {
      const view = this.box.children[i];
      if (view instanceof HTMLCanvasElement) {
        const canvas = view.getContext('2d');
        if (!canvas) return;
        const dots = view.width / clientWidth;
        canvas.resetTransform();
        canvas.clearRect(0, 0, view.width, view.height);
        canvas.setTransform(place.x * dots, 0, 0, place.y * dots, place.left * dots, place.top * dots);
        paint(canvas, layer.sprites, index, this.#pictures);
      } else if (view instanceof HTMLElement) {
        const frame = layer.sprites[0]?.frames[index];
        view.style.visibility = frame?.alpha ? 'visible' : 'hidden';
        if (!frame?.alpha) return;
        view.style.opacity = String(frame.alpha);
        view.style.width = `${frame.width}px`;
        view.style.height = `${frame.height}px`;
        view.style.transform = `matrix(${place.x},0,0,${place.y},${place.left},${place.top}) ${css(frame.matrix)}`;
      }
    });
    this.frame.value = index;
  }

  #run(seen: boolean) {
    if (!seen) return void running.delete(this);
    running.add(this);
    if (!loop) loop = requestAnimationFrame(tick);
  }

  #keepUp(gap: number) {
    if (this.#dots === 1 || gap < SLOW || gap > 1000) return;
    if (this.box.clientWidth * this.box.clientHeight < LARGE) return;
    if (++this.#slowFrames < SLOW_FRAMES) return;
    this.#dots = 1;
    this.#fill();
  }

  #fill() {
    for (const view of this.box.children) {
      if (!(view instanceof HTMLCanvasElement)) continue;
      view.width = Math.round(this.box.clientWidth * this.#dots);
      view.height = Math.round(this.box.clientHeight * this.#dots);
    }
    this.#drawn = -1;
    this.draw(performance.now()); // a canvas of a new size is empty
  }
}

const css = (matrix: Matrix) => `matrix(${matrix.join()})`;
