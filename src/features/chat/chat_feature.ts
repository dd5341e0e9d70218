import { Controller } from '#/base/controller';
import type { Json } from '#/base/record';
import type { ChatController } from './chat_controller';
import type { ImMessageRow } from './messages';

/** What the user is about to say. */
export interface Saying {
  words: string;
  /** For the server: 2 for a phrase, 3 in a match's chat, else 1. */
  sceneType?: number;
  /** More fields for the message's extra. */
  extra?: Json;
  /** Pushed even if the receiver has switched pushes off. */
  forceCarryPush?: boolean;
  /** A phrase that the app proposes. It needs no verification. */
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

  // Hooks, called in the order of the parts. An error in one doesn't stop the others.

  /** The newest messages are loaded. */
  onOpened?(): unknown;
  /** More of the history was read: older messages, or those missed without a connection. */
  onOlder?(): unknown;
  onReceived?(message: ImMessageRow): unknown;
  /** The user has sent a message, or the chat shows a line of its own. */
  onSent?(message: ImMessageRow): unknown;

  /** False if a message can't be sent yet: the part has told the user why. It may also change how `saying` is sent. */
  maySay?(saying: Saying): boolean | Promise<boolean>;
}

/** The hooks that `chat.tell` calls. */
export type Hook = 'onOpened' | 'onOlder' | 'onReceived' | 'onSent';
export type HookArgs<H extends Hook> = Parameters<NonNullable<ChatFeature[H]>>;
