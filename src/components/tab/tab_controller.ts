import { createRef } from 'react';
import { Animated, Easing } from 'react-native';
import { glide } from '#/base/motion';
import { Obs } from '#/base/observable';
import type { PagesHandle } from '#/base/views/pages';

/** A change of tab by a tap. The tabs between the two don't light up. */
export interface Leap {
  from: number;
  to: number;
}

/** Which of several tabs is chosen. The row of their titles and their pages share one. */
export class TabController {
  readonly index: Obs<number>;
  readonly leap = new Obs<Leap | undefined>(undefined);
  /** Runs along while the pages are turned: 1.5 is halfway from the second tab to the third. */
  readonly position: Animated.Value;
  /** @internal */
  readonly pages = createRef<PagesHandle>();

  constructor(start = 0) {
    this.index = new Obs(start);
    this.position = new Animated.Value(start);
  }

  /** `ms` and `easing` are those of the row of tabs; the pages slide as the system does. */
  animateTo(to: number, { ms = 300, easing = Easing.ease } = {}) {
    const from = this.index.value;
    if (to === from) return;
    this.leap.value = { from, to };
    this.index.value = to;
    this.pages.current?.slideTo(to);
    glide(this.position, { to, ms, easing }, () => {
      this.leap.value = undefined;
    });
  }

  /** @internal The pages have been turned this far. */
  readonly follow = (at: number) => {
    if (this.leap.value) return;
    this.position.setValue(at);
    this.index.value = Math.round(at);
  };

  /** An animated value that runs along with the position: `values` has one for each tab. */
  along<T extends number | string>(values: readonly T[]): Animated.AnimatedInterpolation<T> {
    const { value: leap } = this.leap;
    const stops = leap ? [leap.from, leap.to].sort((a, b) => a - b) : [...values.keys()];
    if (stops.length < 2) stops.push(1);
    const outputRange = stops.map((tab) => values[tab] ?? values[0]) as number[] | string[];
    return this.position.interpolate({ inputRange: stops, outputRange, extrapolate: 'clamp' });
  }
}
