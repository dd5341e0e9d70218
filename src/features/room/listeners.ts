import { Logger } from '#/base/logger';

type ArgsOf<F> = NonNullable<F> extends (...about: infer A) => unknown ? A : never;

/** Those who follow something, with a method for each thing that may happen. What one of them throws costs only itself. */
export class Listeners<L extends object> {
  readonly #all = new Set<L>();

  /** Returns a function that removes the listener. */
  add(listener: L): () => void {
    this.#all.add(listener);
    return () => void this.#all.delete(listener);
  }

  tell<E extends keyof L & string>(event: E, ...about: ArgsOf<L[E]>) {
    for (const listener of [...this.#all]) {
      try {
        (listener as Record<string, ((...about: ArgsOf<L[E]>) => unknown) | undefined>)[event]?.(...about);
      } catch (error) {
        Logger.error(`${event} failed with ${error}`);
      }
    }
  }
}
