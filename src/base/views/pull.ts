import { Animated } from 'react-native';
import { Controller } from '#/base/controller';
import { settling } from '#/base/motion';

/** The header stays for a moment after the work is done. */
const LINGER = 1000;

/** Pull to refresh: the header above a list, which stays out during `work`. */
export class Pull extends Controller {
  readonly height = new Animated.Value(0);
  /** The header is visible, at least in part. */
  open = false;
  work?: () => Promise<unknown>;
  #busy = false;

  constructor(readonly extent: number) {
    super();
  }

  get isReady() {
    return !!this.work && !this.#busy;
  }

  /** A finger holds the header this far out. */
  drag(height: number) {
    if (!this.open) this.#show(true);
    this.height.setValue(height);
  }

  letGo(height: number) {
    if (height >= this.extent) void this.start();
    else this.#glide(0);
  }

  /** Refreshes as after a pull. Does nothing while a refresh is under way. */
  async start() {
    if (!this.work || this.#busy) return;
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
