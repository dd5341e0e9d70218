import { Controller } from '#/base/controller';
import type { Json } from '#/base/record';
import type { ChatController } from './chat_controller';
import type { ImMessageRow } from './messages';

/** What the user is about to say. */
export interface Saying {
  words: string;
  /** How the server counts it: 2 for a phrase, 3 between strangers, else 1. */
  sceneType?: number;
  /** Goes along with it. */
  extra?: Json;
  /** Shown to the other even while he has switched pushes of messages off. */
  forceCarryPush?: boolean;
  /** A sentence that the server proposes: nobody has to show who he is for that. */
  isProposed?: boolean;
}

/**
 * One concern of an open chat: its state, its requests, its timers. `parts.ts` tells which kinds of chat have it, and
 * `chat.part(…)` finds it:
 *
 *   export class ChatRelation extends ChatFeature {
 *     isFollowing = false;
 *     override onOpened() { … }
 *   }
 *   chat.part(ChatRelation)?.isFollowing
 *
 * A feature is made with the chat and ends with it, as do its timers and listeners. It may use the others from its first
 * hook on, not while it is made. Views that show it redraw with it: `useRedraw(relation)`.
 */
export abstract class ChatFeature extends Controller {
  constructor(readonly chat: ChatController) {
    super();
  }

  // Hooks. The chat calls them in the order of its parts; what one of them throws costs only itself.

  /** The newest messages are known: the user can read and write. */
  onOpened?(): unknown;
  /** More of the history is there: the user has reached older ones, or is back and finds what he has missed. */
  onOlder?(): unknown;
  onReceived?(message: ImMessageRow): unknown;
  /** He has sent something, or the chat has put up a line of its own. Not called for what only stands for it until then. */
  onSent?(message: ImMessageRow): unknown;

  /** False: what he has written may not go yet, and he has been told what it takes. He finds his words again. */
  maySay?(saying: Saying): boolean | Promise<boolean>;
}

type HookOf<P> = { [K in keyof P]-?: NonNullable<P[K]> extends (...args: never[]) => unknown ? K : never }[keyof P];
/** Those that the chat tells its parts. */
export type Hook = Extract<HookOf<ChatFeature>, `on${string}`> & ('onOpened' | 'onOlder' | 'onReceived' | 'onSent');
export type HookArgs<H extends Hook> = Parameters<NonNullable<ChatFeature[H]>>;
