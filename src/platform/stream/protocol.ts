import type { RoomUser, Stream } from './types';

/** What an app and the streaming service tell each other, one JSON text a message. */

export interface Published {
  streamId: string;
  title: string;
  extraInfo: string;
}

/** A link is one peer connection, from the viewer who asks for it to the one who sends the stream. */
export type Signal =
  | { type: 'answer'; link: string; sdp: string }
  | { type: 'candidate'; link: string; candidate: string; sdpMid: string | null; sdpMLineIndex: number | null }
  | { type: 'hangUp'; link: string }
  /** Whether the viewer needs pictures. A no holds for `UNSEEN` and has to be repeated. */
  | { type: 'watch'; link: string; isSeen: boolean };

/** In milliseconds. */
export const UNSEEN = 20_000;

export interface Login {
  type: 'login';
  /** Names this running app: another one with the same user is another device. */
  client: string;
  roomId: string;
  userId: string;
  userName: string;
  role: 1 | 2;
  /** Comes back after a break: what the last login answered, and what the app still sends. */
  session?: string;
  stream?: Published;
}

export type ToService =
  | Login
  | { type: 'logout' }
  /** What the app sends from now on; without a stream nothing. */
  | { type: 'publish'; stream?: Published }
  | { type: 'play'; link: string; streamId: string; sdp: string }
  | Signal;

export type FromService =
  | { type: 'login'; code: number; session: string; users: RoomUser[]; streams: Stream[] }
  | { type: 'published'; code: number; streamId: string }
  | { type: 'users'; users: RoomUser[] }
  | { type: 'streams'; kind: 2001 | 2002; streams: Stream[] }
  | { type: 'extraInfo'; streams: Stream[] }
  | { type: 'command'; userId: string; userName: string; content: string }
  | { type: 'kickOut'; reason: number; customReason: string }
  | { type: 'play'; link: string; streamId: string; sdp: string }
  | Signal;

/** Codes of logins, publishings and broken connections; 0 is success. */
export const Failure = { Unreachable: 1, Expired: 2, Taken: 3, Refused: 4 } as const;
