import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { here } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { isSeenLive } from '#/components/presence';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { addToAlbum } from '#/features/avatar/add_to_album';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ChatController } from '../chat_controller';
import { ChatRelation } from '../relation/chat_relation';
import { PrivateTipsMsgLink as Link } from '../tips/tip_words';

interface TipAbout {
  /** The chat with the tip. */
  chat: ChatController;
  /** The sender of the tip. */
  user: UserInfo;
  /** The token for entering the sender's room. */
  actionToken: string;
}

const follow = ({ chat }: TipAbout) => chat.part(ChatRelation)?.follow.run();

const links: Record<string, (about: TipAbout) => unknown> = {
  [Link.privateMsgSafeLink]: () =>
    WebPageDialog.show(ConfigUrlTool.serviceUrl('/mo/new-antifraud.html'), { canGoBack: false }),
  [Link.privateMsgFollowLink]: follow,
  [Link.privateMsgFollowLink2]: follow,
  [Link.privateMsgLiveFollowLink]: enterRoomOf,
  [Link.privateMsgFaceVerifiedLink]: jumpUtil.jumpToCertifyPage,
  [Link.privateMsgUploadAvatarLink]: addToAlbum,
};

/** Handles a named link of a tip. False if it's an address instead. */
export function followTip(link: string, about: TipAbout): boolean {
  if (!Object.hasOwn(links, link)) return false;
  maidianApi.upload('ruoyindao_click', 'click', { type: link });
  void links[link]?.(about);
  return true;
}

/** Enters the room where the tip's sender is now. */
async function enterRoomOf({ user, actionToken }: TipAbout) {
  const about = { forceUpdate: true, source: 'unify_tips' };
  const isHere = here();
  const now = await ShowProgressHud.during(UserCacheManager.instance.loadUserInfo(user.id, about));
  if (!isHere()) return;
  if (!now) return toastNoAnswer();
  const { roomId, liveId, roomType } = now.liveinfo ?? {};
  if (!isSeenLive(now)) return showToastWidget('已关播');
  await jumpToRoom(new RoomInfo({ roomId, liveId, roomType }), '', { actionToken });
}
