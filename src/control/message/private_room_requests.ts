import type { Json } from '#/base/record';

/** In milliseconds: an answer within this time opens the room at once. After a later one the user is asked first. */
const WAITS = 30_000;

/** The host who was asked, and when, by room. */
const asked = new Map<string, { hostId: number; since: number }>();

/** The user's requests for the mic of private rooms. Only a host who was asked can let the user in. */
export const privateRoomRequests = {
  add: (roomId: string, hostId: number) => void asked.set(roomId, { hostId, since: Date.now() }),
  has: (roomId: string, hostId: number) => asked.get(roomId)?.hostId === hostId,
  /** Whether an invitation is the host's answer to such a request. */
  isAnswer: ({ room_id, response_to_guest_request }: Json, from: string) =>
    response_to_guest_request === 1 && privateRoomRequests.has(String(room_id), Number(from)),
  /** Whether the user still expects the camera to open. */
  isWaiting: (roomId: string) => Date.now() - (asked.get(roomId)?.since ?? 0) <= WAITS,

  /** The request is answered, or the user has entered the room in another way: later answers are ignored. */
  settle: (roomId: string) => void asked.delete(roomId),
  clear: () => asked.clear(),
};
