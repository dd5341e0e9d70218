import { Animated } from 'react-native';
import { frameLeft, frameTop, pointSize } from '#/base/frame_size';
import { glide } from '#/base/motion';
import { screen } from '#/base/screen';
import type { Size, Spot } from './flight';

/** From the middle of the screen. */
export interface Point {
  x: number;
  y: number;
}

/** A point of the window, as seen from the middle of the app's frame. */
export const fromMiddle = ({ x, y }: Point): Point => ({
  x: (x - frameLeft()) / pointSize() - screen.width / 2,
  y: (y - frameTop()) / pointSize() - screen.height / 2,
});

/** An animated number whose present value can be read. */
export class Runner {
  readonly value: Animated.Value;

  constructor(public now: number) {
    this.value = new Animated.Value(now);
    this.value.addListener(({ value }) => {
      this.now = value;
    });
  }

  set(now: number) {
    this.now = now;
    this.value.setValue(now);
  }

  run(to: number, ms: number, done?: () => void) {
    glide(this.value, { to, ms }, done);
  }
}

/** How a photo is shifted and zoomed. */
export class PhotoPlace {
  readonly #x = new Runner(0);
  readonly #y = new Runner(0);
  readonly #scale = new Runner(1);
  readonly transform = [{ translateX: this.#x.value }, { translateY: this.#y.value }, { scale: this.#scale.value }];
  /** The picture's own, at scale 1. The window's until it is known. */
  size: Size;

  /** `window`: through which it is seen. */
  constructor(readonly window: Size = screen) {
    this.size = window;
  }

  get at(): Point {
    return { x: this.#x.now, y: this.#y.now };
  }

  get scale() {
    return this.#scale.now;
  }

  /** The largest scale: 2, or more for long screenshots, which become as wide as the window. */
  get largest() {
    return Math.max(2, this.window.width / this.size.width);
  }

  get spot(): Spot {
    return { ...this.at, width: this.size.width * this.scale, height: this.size.height * this.scale };
  }

  set({ x, y }: Point, scale: number) {
    this.#x.set(x);
    this.#y.set(y);
    this.#scale.set(scale);
  }

  run({ x, y }: Point, scale: number, ms: number) {
    this.#x.run(x, ms);
    this.#y.run(y, ms);
    this.#scale.run(scale, ms);
  }

  /** The nearest place at which the picture covers as much of the window as it can. */
  within({ x, y }: Point, scale: number): Point {
    const nearest = (wanted: number, side: 'width' | 'height') => {
      const room = Math.max(0, (this.size[side] * scale - this.window[side]) / 2);
      return Math.max(-room, Math.min(wanted, room));
    };
    return { x: nearest(x, 'width'), y: nearest(y, 'height') };
  }
}
