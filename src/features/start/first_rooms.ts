import { type DatingQueryResponse, datingAction } from '#/api/dating_action';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';

/** Milliseconds after which the hall asks anew. */
const FRESH = 10_000;

let early: { user?: UserInfo; at: number; rooms: Promise<DatingQueryResponse> } | undefined;

/** The live rooms for whom the user looks, page by page. */
export function askForLiveRooms(
  ...[start, occasion]: [start: number, occasion?: Parameters<typeof datingAction.doGetList>[3]]
) {
  const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
  return datingAction.doGetList(start, getRequestAgeParam(), getRequestAreaParam(), occasion);
}

/** Asks for the first of them along with what the home page waits for. */
export function askForFirstRooms() {
  early = { user: Dadavav.instance.currentLogonUser, at: Date.now(), rooms: askForLiveRooms(0, { timestamp: -1 }) };
}

/** They are given once, while they are fresh, and only to the user for whom they were asked. */
export function takeFirstRooms(): Promise<DatingQueryResponse> | undefined {
  const known = early;
  early = undefined;
  if (known && Dadavav.instance.isStill(known.user) && Date.now() - known.at < FRESH) return known.rooms;
}
