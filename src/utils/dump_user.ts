import { Logger } from '#/base/logger';
import { isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

const PROFILE = [
  'nick',
  'portrait',
  'recommendUid',
  'description',
  'portraitFrame',
  'albums',
  'age',
  'realAge',
  'role',
  'roleLevel',
  'profession',
  'hometown',
  'location',
  'height',
  'weight',
  'education',
  'friendLocations',
  'friendAges',
  'friendHeights',
  'friendWeights',
  'friendEducations',
  'friendSalaries',
  'name',
  'defaultPortrait',
  'vipInfo',
  'faceInfo',
  'privilegeLevel',
  'lover',
  'guardWho',
  'lastWeeklyGiftRank',
  'currentWeeklyGiftRank',
  'levelInfo',
  'liveinfo',
  'userFlag',
  'friendVoice',
  'nobleInfo',
] as const satisfies readonly (keyof UserInfo)[];

/** Brings a record up to date in place, so that everybody who holds it sees the newer profile. */
export function dumpUser(from: UserInfo | undefined, to: UserInfo | undefined) {
  if (!from || !to) return;
  if (isMe(from.id) && !(from.session && from.rcToken)) {
    Logger.info('skip incomplete current user info dump');
    return;
  }
  Object.assign(to, Object.fromEntries(PROFILE.map((name) => [name, from[name]])));
  to.hideInfo = from.hideInfo ?? to.hideInfo; // not every answer has it
  to.gender = from.gender ?? Gender.unknown;
  to.birth = from.birth ?? '';
  to.setLocalUserVersion(from.version);
}
