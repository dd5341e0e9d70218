interface PrivateRoomRequest {
  roomId: string;
  hostId: number;
  /** In milliseconds; an answer names it again. */
  requestTime: number;
}

const open = new Set<PrivateRoomRequest>();

/** The user's requests for the mic of private rooms. Only whom he has asked can let him in, and only there. */
export const privateRoomRequests = {
  add: (request: PrivateRoomRequest) => void open.add(request),

  /** That which a host answers. Some answers name no time. */
  find({ roomId, hostId, requestTime }: PrivateRoomRequest): PrivateRoomRequest | undefined {
    return [...open].find(
      (one) => one.roomId === roomId && one.hostId === hostId && (requestTime <= 0 || one.requestTime === requestTime),
    );
  },

  remove: (request: PrivateRoomRequest) => void open.delete(request),
  clear: () => open.clear(),
};
