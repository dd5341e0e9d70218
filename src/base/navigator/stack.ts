import type { ReactNode } from 'react';
import { Obs } from '#/base/observable';

// How routes open, close and come into sight. The app uses it through `base/navigation`.

export interface PageLook {
  /** The page below stays visible. */
  transparent?: boolean;
  transition?: 'slide' | 'fade' | 'none';
}

export interface DialogLook {
  /** A tap outside closes it, unless the view refuses the back key. */
  dismissible?: boolean;
  /** Opacity of the black between it and the page, 0 to 1. */
  dim?: number;
  /** Keeps clear of the status bar and the home indicator. */
  safeArea?: boolean;
  fadeMs?: number;
  /** Under which others find it on the stack, as they do pages. */
  name?: string;
}

export interface SheetLook {
  /** The edge from which it comes; one from the right is as high as the page. */
  side?: 'bottom' | 'right';
  /** May use the whole height; otherwise 9/16 of it. */
  full?: boolean;
  dismissible?: boolean;
  /** False: its content needs all gestures for itself. */
  draggable?: boolean;
  dim?: number;
  background?: string;
  /** What the page in it was opened with: others find it by that, as they do pages. */
  args?: unknown;
}

type Look = ({ kind: 'page' } & PageLook) | ({ kind: 'dialog' } & DialogLook) | ({ kind: 'sheet' } & SheetLook);

/** What a route shows. */
export type Content<R = unknown> = ReactNode | ((route: Route<R>) => ReactNode);

/**
 * coming: on its way in, or held by a finger; here: at rest; leaving: closed, on its way out; replaced: closed, and in sight
 * until the page above it has arrived.
 */
type Phase = 'coming' | 'here' | 'leaving' | 'replaced';

/** The open routes, bottom to top. */
export const stack = new Obs<readonly Route[]>([]);

/** The routes that are drawn, bottom to top: the open ones, and closed ones until they are out of sight. */
export const scene = new Obs<readonly Route[]>([]);

let keys = 0;
/** Later ones are greater. */
export const newKey = () => ++keys;

/** A page, dialog or sheet. */
export class Route<R = unknown> {
  /** Kept when the route closes, whichever way; undefined if it closes without a result. */
  readonly result: Promise<R | undefined>;
  #answer!: (result?: R) => void;

  /** @internal */
  readonly key = newKey();
  /** @internal */
  phase: Phase = 'coming';
  /** @internal False under a page at rest. */
  isVisible = true;
  /** @internal Its views that want to handle the back key. */
  readonly backKeys = new Set<{ key: number; handle: (byTouch: boolean) => boolean }>();
  /** @internal Views that were laid over it. */
  layers: readonly { key: number; view: ReactNode }[] = [];

  constructor(
    /** @internal */
    readonly look: Look,
    /** @internal */
    readonly content: Content<R>,
    readonly name?: string,
    readonly args?: unknown,
  ) {
    this.result = new Promise((answer) => {
      this.#answer = answer;
    });
  }

  get isPage(): boolean {
    return this.look.kind === 'page';
  }

  /** Nothing below it can be seen. */
  get isOpaque(): boolean {
    return this.look.kind === 'page' && !this.look.transparent;
  }

  get isOpen(): boolean {
    return stack.value.includes(this as Route);
  }

  /** On top of the stack. */
  get isCurrent(): boolean {
    return stack.value.at(-1) === this;
  }

  /** Closes the route if it is on top; false if it is not. */
  close(result?: R): boolean {
    return this.isCurrent && closeRoute(this as Route, result);
  }

  /** @internal */
  finish(result?: R) {
    this.#answer(result);
  }
}

type Change = 'push' | 'pop' | 'remove' | 'replace';
/** `other`: the route below, or the one that was replaced. */
type Observer = (change: Change, route: Route, other?: Route) => void;
export const observers = new Set<Observer>();

function tell(...change: Parameters<Observer>) {
  for (const observer of [...observers]) observer(...change);
}

/** Opens a route on top of the others, and closes some of these. */
export function pushRoute<R>(route: Route<R>, closed: readonly Route[] = []): Promise<R | undefined> {
  const before = stack.value;
  place(route as Route, closed);
  tell('push', route as Route, before.at(-1));
  for (const old of [...closed].reverse()) tell('remove', old, before[before.indexOf(old) - 1]);
  return route.result;
}

/** Puts a route in the place of the one on top. */
export function replaceRoute(route: Route, old: Route): Promise<unknown> {
  place(route, [old]);
  tell('replace', route, old);
  return route.result;
}

function place(route: Route, closed: readonly Route[]) {
  // A page that was popped just before this one opens doesn't move either.
  for (const old of scene.value)
    if (closed.includes(old) || (old.isPage && old.phase === 'leaving')) old.phase = 'replaced';
  if (!stack.value.length) route.phase = 'here'; // the app's first page
  stack.value = [...stack.value.filter((old) => !closed.includes(old)), route];
  draw([...scene.value, route]);
  for (const old of closed) old.finish();
}

/** Closes a route, also under others. False for the last one, which stays. */
export function closeRoute(route: Route, result?: unknown): boolean {
  const before = stack.value;
  if (!route.isOpen || before.length < 2) return false;
  const change = route.isCurrent ? 'pop' : 'remove';
  stack.value = before.filter((other) => other !== route);
  route.phase = 'leaving';
  draw(scene.value.filter((drawn) => drawn !== route || drawn.isVisible));
  route.finish(result);
  tell(change, route, before[before.indexOf(route) - 1]);
  return true;
}

/** Draws these routes, except replaced ones once nothing arrives any more. What lies under a page at rest is hidden. */
function draw(routes: readonly Route[]) {
  const isArriving = stack.value.some(({ phase }) => phase === 'coming');
  const drawn = routes.filter(({ phase }) => phase !== 'replaced' || isArriving);
  const ground = drawn.findLastIndex(({ isOpaque, phase }) => isOpaque && phase === 'here');
  for (const [i, route] of drawn.entries()) route.isVisible = i >= ground;
  scene.value = drawn;
}

/** The route has arrived. */
export function settle(route: Route) {
  if (!route.isOpen) return;
  route.phase = 'here';
  draw(scene.value);
}

/** A finger has taken hold of the page: what lies below comes into sight. */
export function lift(route: Route) {
  route.phase = 'coming';
  draw(scene.value);
}

/** The closed route is out of sight. */
export function drop(route: Route) {
  draw(scene.value.filter((drawn) => drawn !== route));
}

/** Lays a view over the route on top. It goes with the route, or when the result is called. */
export function addLayer(view: ReactNode): () => void {
  const route = stack.value.at(-1);
  if (!route) return () => {};
  const layer = { key: newKey(), view };
  const set = (layers: Route['layers']) => {
    route.layers = layers;
    draw([...scene.value]);
  };
  set([...route.layers, layer]);
  return () => set(route.layers.filter((other) => other !== layer));
}
