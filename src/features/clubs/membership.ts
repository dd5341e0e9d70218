import type { ApiResponse } from '#/api/api_common';
import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { announce } from '#/api/request';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { tellRefusal } from '#/features/certification/feature_gates';
import { backToRoomPage } from '#/features/room/room_pages';
import { type Group, JoinFlag } from '#/model/group';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CornerManager } from './club_manager';
import { forgetMyClub, myClub } from './my_club';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has joined this club, or belongs to it no longer: `CornerManager` knows which. */
    'corner-status-changed': number;
    /** The user has applied to this club. */
    apply_join_group: Group;
  }
}

const byClub = { to: ({ gid }: Group) => gid };

/** Buttons show it while it is under way. Run by `applyTo`. */
export const applying = new Act((club: Group) => blindBarAction.join(club.gid ?? 0), byClub);
/** The same for `acceptInvitation`. */
export const accepting = new Act(
  (club: Group, inviter: number) => cornerAction.doInviteJoinCorner(club.gid ?? 0, club.owner?.uid ?? 0, inviter),
  byClub,
);

/** Asks to become a member. The caller tells the user what came of it. */
export async function applyTo(club: Group) {
  const answer = await applying.run(club);
  if (answer?.errorCode === 0) {
    Object.assign(club, { joinFlag: JoinFlag.applicant, applyStatus: 1 });
    announce('apply_join_group', club);
  }
  return answer;
}

/** Shows the server's refusal. Users without a portrait are asked to upload one. */
export const tellClubRefusal = (answer: ApiResponse, isHere: () => boolean) =>
  tellRefusal(answer, isHere, '上传头像就可以加入相亲吧啦', { action: 'blindBar' });

/** Joins at once, invited by `inviter`. True if that worked; otherwise the user was told why not. */
export async function acceptInvitation(club: Group, inviter: number): Promise<boolean> {
  const isHere = here();
  const answer = await accepting.run(club, inviter);
  if (answer?.errorCode === 0) {
    enterClub(club);
    showToastWidget('加吧成功');
  } else if (answer) tellClubRefusal(answer, isHere);
  return answer?.errorCode === 0;
}

/** The server has made the user a member. */
export function enterClub(club: Group) {
  club.joinFlag = JoinFlag.member;
  CornerManager.instance.addCorner(club);
  announce('corner-status-changed', club.gid ?? 0);
}

/** Gives up the membership, and leaves the club's pages. */
export async function quit({ gid = 0 }: Group) {
  const answer = await groupAction.doQuit(gid);
  if (answer.errorCode === 0) {
    forgetClub(gid);
    backToRoomPage();
  }
  return answer;
}

/** The user was removed from the club, perhaps while its chat is open. */
export function loseClub(gid: number) {
  forgetClub(gid);
  if (myClub.currentImScreenGroup?.gid !== gid) return;
  backToRoomPage();
  showToastWidget('您已被管理员移出相亲吧');
}

function forgetClub(gid: number) {
  CornerManager.instance.removeCorner(gid);
  if (myClub.myCorner?.gid === gid) forgetMyClub();
  announce('corner-status-changed', gid);
}
