import type { ConversationType } from './types';

/** What client and server of the message service say to each other: JSON objects over one WebSocket. */

/** The server stamps `uid`, `from` and `time`. */
export interface WireMessage {
  type: ConversationType;
  /** For its receiver: the other party, the group or the room. */
  target: string;
  from: string;
  uid: string;
  time: number;
  objectName: string;
  /** The content's own JSON text. */
  content: string;
  /** It waited until its receiver came back. */
  offline?: boolean;
}

/** A message or receipt in a user's queue. It stays there until the user's device has confirmed it. */
export interface InboxItem {
  seq: number;
  message?: WireMessage;
  /** Everything up to `time` has been read by `from`. */
  receipt?: { from: string; time: number };
}

/** Each call: what is asked, and what comes back with code 0. */
export interface Calls {
  login: {
    ask: {
      token: string;
      device: string;
      /** This device was logged in and lost its connection: it doesn't take over from another one. */
      again: boolean;
      /** Chat rooms to be in again, without history. */
      rooms: string[];
    };
    /** `muted`: conversations as "type_target", where the server knows them. */
    answer: { user: string; time: number; muted?: string[] };
  };
  /** A message with a `key` that its sender used before isn't sent twice. Its uid is the sender's id, "-" and the key. */
  send: {
    ask: { type: ConversationType; target: string; key: string; objectName: string; content: string; push: Push };
    answer: { time: number };
  };
  read: { ask: { target: string; time: number }; answer: object };
  join: { ask: { room: string; count: number }; answer: { messages: WireMessage[] } };
  quit: { ask: { room: string }; answer: object };
  history: { ask: { target: string; before: number; count: number }; answer: { messages: WireMessage[] } };
  mute: { ask: { muted: string[] }; answer: object };
  blackList: { ask: object; answer: { users: string[] } };
}

/** What the receiver's phone shows while the app is away. */
interface Push {
  content?: string;
  data?: string;
  silent?: boolean;
  config?: object;
}

export type Question = { [K in keyof Calls]: { id: number; call: K } & Calls[K]['ask'] }[keyof Calls];

/** Sent after the login and after each package: the server drops what has been seen and sends the next one. */
export interface Seen {
  seen: number;
  /** The phone has no room for it: the server keeps it for the next login. */
  isUnstored?: boolean;
}

export type ServerFrame =
  | { id: number; code: number }
  | { inbox: InboxItem[]; more: boolean }
  | { room: WireMessage }
  /** The session is over: a connection status such as 2 for "kicked". */
  | { over: number };

/** Codes of answers. The app has its own words for those that users may see. */
export const Code = {
  Ok: 0,
  BlackListed: 405,
  TooFrequent: 20604,
  NotInGroup: 22406,
  MutedInGroup: 22408,
  NotInRoom: 23406,
  MutedInRoom: 23408,
  SignedOut: 30001,
  Unreachable: 30002,
  NoAnswer: 30003,
  ConnectTimedOut: 30010,
  BadToken: 31004,
  OtherDevice: 31010,
  Invalid: 33003,
} as const;
