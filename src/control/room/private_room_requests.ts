interface PrivateRoomRequest {
  roomId: string;
  hostId: number;
  /** In milliseconds. */
  requestTime: number;
}

const open = new Set<PrivateRoomRequest>();

/** The user's requests for the mic of private rooms. Only whom he has asked can let him in, and only there. */
export const privateRoomRequests = {
  add: (request: PrivateRoomRequest) => void open.add(request),

  /** That which a host answers. The time that an answer names is the guest's, or that at which his request came. */
  find({ roomId, hostId }: Omit<PrivateRoomRequest, 'requestTime'>): PrivateRoomRequest | undefined {
    return [...open].findLast((one) => one.roomId === roomId && one.hostId === hostId);
  },

  remove: (request: PrivateRoomRequest) => void open.delete(request),
  clear: () => open.clear(),
};
