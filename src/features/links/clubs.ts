import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { Logger } from '#/base/logger';
import { here, nav, whileHere } from '#/base/navigation';
import type { Json } from '#/base/record';
import { CornerManager } from '#/features/clubs/club_manager';
import { enterClub } from '#/features/clubs/membership';
import { openSocialPage } from '#/features/conversations/social_pages';
import { backToRoomPage } from '#/features/room/room_pages';
import { Group, JoinFlag } from '#/model/group';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { Link } from './link';

const CHAT = '/corner_screen';

/** Opens the chat of the user's first club. Clubs that allow it are joined at once. */
export async function openOwnClub() {
  const isHere = here();
  const isTold = await ShowProgressHud.during(CornerManager.instance.loadCornerList());
  const [own] = CornerManager.instance.cornerList;
  if (!own) return void (isTold || toastNoAnswer());
  if (own.autoJoin && own.joinFlag !== JoinFlag.member) return join(own, isHere);
  const club = (await clubWith(own.gid)) ?? own;
  if (!isHere()) return;
  maidianApi.upload('first_click_blindgroup', 'visit', { owner: String(club.joinFlag) });
  openSocialPage(CHAT, { target_group: club, from_page: 'index' });
}

async function join(club: Group, isHere: () => boolean) {
  const { gid = 0, owner } = club;
  const answer = await ShowProgressHud.during(cornerAction.doJoinCorner(gid, owner?.uid ?? 0));
  if (answer.errorCode !== 0) {
    toastFailure(answer);
    Logger.info(`handle jump to corner from index page fail, group id: ${gid},errorMsg: ${answer.errorMsg}`);
    return;
  }
  enterClub(club);
  showToastWidget(`成功加入${owner?.nick ?? ''}的相亲吧`);
  if (!isHere()) return;
  backToRoomPage();
  openSocialPage(CHAT, { target_group: club, from_page: 'chat' });
}

/** Opens a club's page. The link may contain an invitation. */
export async function openClub(link: Link) {
  const invited = {
    host_invited: link.text('host_invited').includes('true'),
    invited_id: 'invited_id' in link.query ? link.number('invited_id') : 0,
  };
  const gid = 'gid' in link.query ? link.number('gid') : 0;
  const isHere = here();
  const club = (await clubWith(gid)) ?? new Group({ gid }); // the page asks again
  if (isHere()) openSocialPage('/corner/index', { target_group: club, ...invited });
}

export async function openClubChat(link: Link) {
  const answer = await whileHere(ShowProgressHud.during(cornerAction.doGetCornerInfo(link.number('group_id', 0))));
  const club = answer?.read(readClub);
  if (club) openSocialPage(CHAT, { target_group: club });
  else if (answer) toastFailure(answer);
}

export async function openGroup(link: Link) {
  const answer = await whileHere(ShowProgressHud.during(groupAction.doGetGroupInfo(link.number('group_id', 0))));
  if (!answer) return;
  const group = answer.read(readClub);
  if (group) void nav.push('/group_detail_page', { target_group: group });
  else showToastWidget(`跳转群详情页失败：${answer.errorMsg ?? ''}，错误码：${answer.errorCode}`);
}

const clubWith = async (gid = 0) => (await ShowProgressHud.during(cornerAction.doGetCornerInfo(gid))).read(readClub);

function readClub(about: Json) {
  const club = Group.fromJson(about);
  return club.gid ? club : undefined;
}
