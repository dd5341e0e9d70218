/** The host who was asked, by room. */
const asked = new Map<string, number>();

/** The user's requests for the mic of private rooms. Only whom he has asked can let him in, and only there. */
export const privateRoomRequests = {
  add: (roomId: string, hostId: number) => void asked.set(roomId, hostId),
  has: (roomId: string, hostId: number) => asked.get(roomId) === hostId,

  /** Answered, or he has come there otherwise: no later word of the host brings him back before his camera. */
  settle: (roomId: string) => void asked.delete(roomId),
  clear: () => asked.clear(),
};
