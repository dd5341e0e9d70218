import type { Json } from '#/base/record';

/** In milliseconds: a host's app lets somebody in at once, and invites him after that. */
const WAITS = 30_000;

/** The host who was asked, when, and the kind of room that the user has read the price of, by room. */
const asked = new Map<string, { hostId: number; roomType: string; since: number }>();

/** The user's requests for the mic of private rooms. Only whom he has asked can let him in, and only there. */
export const privateRoomRequests = {
  add: (roomId: string, hostId: number, roomType: string) =>
    void asked.set(roomId, { hostId, roomType, since: Date.now() }),
  has: (roomId: string, hostId: number) => asked.get(roomId)?.hostId === hostId,
  /** An invitation is the host's answer to such a request. Others can say so, too. */
  isAnswer: ({ room_id, response_to_guest_request }: Json, from: string) =>
    response_to_guest_request === 1 && privateRoomRequests.has(String(room_id), Number(from)),
  /** No host's answer makes it another kind. */
  roomTypeOf: (roomId: string) => asked.get(roomId)?.roomType ?? '',
  /** He still expects to be before his camera in a moment. */
  isWaiting: (roomId: string) => Date.now() - (asked.get(roomId)?.since ?? 0) <= WAITS,

  /** Answered, or he has come there otherwise: no later word of the host brings him back before his camera. */
  settle: (roomId: string) => void asked.delete(roomId),
  clear: () => asked.clear(),
};
