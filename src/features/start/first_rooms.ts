import { type DatingQueryResponse, datingAction, type Refresh } from '#/api/dating_action';
import { fetchImg } from '#/base/views/img';
import { COVER, coverOf } from '#/features/live_card/card_rules';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';

/** Milliseconds after which the hall asks again. */
const FRESH = 10_000;
/** Cards that fit on a phone. */
const IN_SIGHT = 6;

let early: { user?: UserInfo; at: number; rooms: Promise<DatingQueryResponse> } | undefined;

/** A page of the live rooms that fit the user's filters. */
export function askForLiveRooms(start: number, refresh?: Refresh) {
  const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
  return datingAction.doGetList(start, getRequestAgeParam(), getRequestAreaParam(), refresh);
}

/** Loads the first page while the home page is being prepared, and then the covers in sight. */
export async function askForFirstRooms() {
  const user = Dadavav.instance.currentLogonUser;
  const rooms = askForLiveRooms(0, { timestamp: -1 });
  early = { user, at: Date.now(), rooms };
  const { roomList } = await rooms;
  for (const room of roomList.slice(0, IN_SIGHT)) void fetchImg(coverOf(room, user?.gender) ?? '', COVER, COVER);
}

/** Gives that page once, while it is fresh and its user is logged in. */
export function takeFirstRooms(): Promise<DatingQueryResponse> | undefined {
  const known = early;
  early = undefined;
  if (known && Dadavav.instance.isStill(known.user) && Date.now() - known.at < FRESH) return known.rooms;
}
