import type { LiveCompanyRoomActionModel } from '#/model/call_room';

/** Follows somebody into the room that she has opened for the two. */
type Follow = (start: LiveCompanyRoomActionModel) => unknown;

const awaited = new Map<number, Follow>();

/**
 * The user has said yes to being in a room for two with somebody. Nobody else brings him before a camera, whatever his
 * app is told. The result ends it: he has changed his mind, or it has taken too long.
 */
export function awaitPartner(uid: number, follow: Follow): () => void {
  awaited.set(uid, follow);
  return () => void (awaited.get(uid) === follow && awaited.delete(uid));
}

/** Somebody has opened a room for herself and the user. */
export const followPartner = (uid: number, start: LiveCompanyRoomActionModel) => awaited.get(uid)?.(start);
