type Listener = (frame: { scene: string; content: string }) => void;

/** What is told to everybody who listens to a scene: a room's id, or "global" for the whole app. */
export class Scenes {
  readonly #listeners = new Map<string, Set<Listener>>();

  listen(scene: string, listener: Listener) {
    const listeners = this.#listeners.get(scene) ?? new Set();
    this.#listeners.set(scene, listeners.add(listener));
  }

  leave(scene: string, listener: Listener) {
    this.#listeners.get(scene)?.delete(listener);
  }

  /** A text goes out as it stands. */
  broadcast(scene: string, content: object | string) {
    const text = typeof content === 'string' ? content : JSON.stringify(content);
    for (const listener of this.#listeners.get(scene) ?? []) listener({ scene, content: text });
  }
}
