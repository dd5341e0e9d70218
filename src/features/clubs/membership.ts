import type { ApiResponse } from '#/api/api_common';
import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { announce } from '#/api/request';
import { change } from '#/base/learn';
import { here, nav, type Route } from '#/base/navigation';
import { Act } from '#/control/act';
import { tellRefusal } from '#/features/certification/feature_gates';
import { backToRoomPage } from '#/features/room/room_pages';
import { Dadavav } from '#/model/dadavav';
import { type Group, JoinFlag } from '#/model/group';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CornerManager } from './club_manager';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has joined this club, or is in it no longer: see `CornerManager`. */
    'corner-status-changed': number;
    /** He wants to join this club. */
    apply_join_group: Group;
  }
}

const FACELESS = '上传头像就可以加入相亲吧啦';
const of = { to: ({ gid }: Group) => gid };

/** Asks to be let in. Use `applyTo`. */
export const applying = new Act((club: Group) => blindBarAction.join(club.gid ?? 0), of);
/** Takes up an invitation. Use `acceptInvitation`. */
export const accepting = new Act(
  (club: Group, inviter: number) => cornerAction.doInviteJoinCorner(club.gid ?? 0, club.owner?.uid ?? 0, inviter),
  of,
);
/** Use `quit`. */
const quitting = new Act(({ gid = 0 }: Group) => groupAction.doQuit(gid), of);

/** The club's record then tells that he waits. What follows on a refusal is the caller's. */
export async function applyTo(club: Group) {
  const answer = await applying.run(club);
  if (answer?.errorCode === 0) {
    change(club, () => Object.assign(club, { joinFlag: JoinFlag.applicant, applyStatus: 1 }));
    announce('apply_join_group', club);
  }
  return answer;
}

/** Says why a club doesn't want him yet: without a face nobody gets in. */
export const tellWhyNot = (answer: ApiResponse, isHere: () => boolean) =>
  tellRefusal(answer, isHere, FACELESS, { action: 'blindBar' });

/** `inviter`: who has asked him in, for the club. Gives whether he is a member now. */
export async function acceptInvitation(club: Group, inviter: number): Promise<boolean> {
  const isHere = here();
  const answer = await accepting.run(club, inviter);
  if (!answer) return false;
  if (answer.errorCode !== 0) {
    tellWhyNot(answer, isHere);
    return false;
  }
  enterClub(club);
  showToastWidget('加吧成功');
  return true;
}

/** The server has let him in. */
export function enterClub(club: Group) {
  change(club, () => Object.assign(club, { joinFlag: JoinFlag.member }));
  CornerManager.instance.addCorner(club);
  announce('corner-status-changed', club.gid ?? 0);
}

/** Gives up a membership, and leaves the club's pages. */
export async function quit(club: Group) {
  const isHere = here();
  const answer = await quitting.run(club);
  if (answer?.errorCode !== 0) return answer;
  leaveClub(club.gid ?? 0);
  if (isHere()) backToRoomPage(); // over a room the club's page is a sheet
  return answer;
}

/** Somebody has removed him. */
export function loseClub(gid: number) {
  if (leaveClub(gid)) showToastWidget('您已被管理员移出相亲吧');
}

/** Nothing of the club stays. Gives whether he was looking at it. */
function leaveClub(gid: number): boolean {
  const app = Dadavav.instance;
  const club = CornerManager.instance.getCorner(gid);
  if (club) change(club, () => Object.assign(club, { joinFlag: JoinFlag.stranger }));
  CornerManager.instance.removeCorner(gid);
  if (app.myCorner?.gid === gid) {
    app.myCorner = undefined;
    app.myCornerRole = 0;
    app.cornerRoleMap = new Map();
  }
  announce('corner-status-changed', gid);
  return closePages(gid);
}

/** Back to the room or the home page, unless the user has gone on to something else by then: that stays. */
function closePages(gid: number): boolean {
  let isOfClub = false;
  const pages = nav.stack.filter((route) => {
    if (route.isPage || route.args) isOfClub = clubOf(route) === gid; // over a room its page is a sheet
    return isOfClub; // with the dialogs over it
  });
  if (pages.includes(nav.current)) backToRoomPage();
  for (const page of pages) nav.remove(page);
  return pages.length > 0;
}

/** By whichever name the page has got it. */
function clubOf({ args }: Route): number | undefined {
  const { target_group, group, corner_info } = (args ?? {}) as Record<string, Group | undefined>;
  return (target_group ?? group ?? corner_info)?.gid;
}
