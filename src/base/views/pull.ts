import { Animated, PanResponder, type PanResponderGestureState } from 'react-native';
import { Controller } from '#/base/controller';
import { settling } from '#/base/motion';

/** How far the list follows a finger that pulls it down. */
const GIVE = 0.5;
/** The header stays for a moment after the work is done. */
const LINGER = 1000;

/** Pulling a list down until its header is out starts its work anew. */
export class Pull extends Controller {
  /** Of the header that comes out above the list. */
  readonly height = new Animated.Value(0);
  /** Some of the header is to be seen. */
  open = false;
  work?: () => Promise<unknown>;
  #busy = false;

  /** @param canPull whether the list stands at its top */
  constructor(
    readonly extent: number,
    private canPull: () => boolean,
  ) {
    super();
  }

  readonly handlers = PanResponder.create({
    onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
      !!this.work && !this.#busy && dy > 4 && dy > Math.abs(dx) * 1.5 && this.canPull(),
    onPanResponderGrant: () => this.#show(true),
    onPanResponderMove: (_, gesture) => this.height.setValue(this.#pulled(gesture)),
    onPanResponderRelease: (_, gesture) => {
      if (this.#pulled(gesture) >= this.extent) void this.start();
      else this.#glide(0);
    },
    onPanResponderTerminate: () => this.#glide(0),
    onPanResponderTerminationRequest: () => false,
  }).panHandlers;

  /** As if it had been pulled; nothing while it is at work. */
  async start() {
    if (this.#busy || !this.work) return;
    this.#busy = true;
    this.#show(true);
    this.#glide(this.extent);
    try {
      await this.work();
    } finally {
      this.after(LINGER, () => {
        this.#busy = false;
        this.#glide(0);
      });
    }
  }

  #pulled({ dy }: PanResponderGestureState) {
    return Math.max(0, dy * GIVE);
  }

  #show(open: boolean) {
    this.open = open;
    this.update();
  }

  #glide(toValue: number) {
    Animated.timing(this.height, { toValue, duration: 250, easing: settling, useNativeDriver: false }).start(
      ({ finished }) => {
        if (finished && toValue === 0) this.#show(false);
      },
    );
  }
}
