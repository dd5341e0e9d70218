import type { LiveCompanyRoomActionModel } from '#/model/call_room';

/** Enters the room that the partner has opened for the two. */
type Follow = (start: LiveCompanyRoomActionModel) => unknown;

const awaited = new Map<number, Follow>();

/**
 * From now on a message of `uid` can bring the user into a room for two, until the result is called. Messages of all
 * others can't, as that opens the camera.
 */
export function awaitPartner(uid: number, follow: Follow): () => void {
  awaited.set(uid, follow);
  return () => void (awaited.get(uid) === follow && awaited.delete(uid));
}

/** Another user has opened a room for the two. */
export const followPartner = (uid: number, start: LiveCompanyRoomActionModel) => awaited.get(uid)?.(start);
