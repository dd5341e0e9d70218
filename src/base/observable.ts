import { useSyncExternalStore } from 'react';
import { beforeNextFrame } from '#/base/frame';

/** A value that tells its listeners when it changes. */
export class Obs<T> {
  #value: T;
  #version = 0;
  readonly #listeners = new Set<(value: T) => void>();
  readonly #views = new Set<() => void>();
  readonly #redraw = () => {
    for (const view of [...this.#views]) view();
  };

  constructor(value: T) {
    this.#value = value;
  }

  get value() {
    return this.#value;
  }

  set value(value: T) {
    if (Object.is(value, this.#value)) return;
    this.#value = value;
    this.#changed();
  }

  /** Edits a list, map or record in place. */
  change(edit: (value: T) => void) {
    edit(this.#value);
    this.#changed();
  }

  /** Listeners run at once, views redraw with the next frame. */
  listen(listener: (value: T) => void): () => void {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  }

  #changed() {
    this.#version++;
    for (const listener of [...this.#listeners]) listener(this.#value);
    beforeNextFrame(this.#redraw);
  }

  /** @internal */
  readonly subscribe = (view: () => void) => {
    this.#views.add(view);
    return () => void this.#views.delete(view);
  };

  /** @internal */
  readonly version = () => this.#version;
}

export function useObs<T>(source: Obs<T>): T {
  useSyncExternalStore(source.subscribe, source.version, source.version);
  return source.value;
}

/** Runs asynchronous steps one after the other, in the order in which they were added. */
export class StepQueue {
  #last: Promise<unknown> = Promise.resolve();

  /** Gives the step's own result or failure; a failed step doesn't stop the next. */
  add<T>(step: () => T | Promise<T>): Promise<T> {
    const result = this.#last.then(step);
    this.#last = result.catch(() => {});
    return result;
  }
}
