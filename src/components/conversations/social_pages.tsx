import { nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { SocialOnLiveWrap } from '#/components/chat/social_on_live_wrap';
import { RoomAgent } from '#/control/room/room_agent';
import { showSheetOverPage } from '#/utils/dialog_util';

/** Opens one of the pages about people by its name. Over a room it is a sheet, and finds "LiveRoom" as its "from_page". */
export function openSocialPage(name: string, args: Json = {}, look: { suppressMessagePopTips?: boolean } = {}) {
  if (!RoomAgent.getLatestJoinRoom()) return void nav.push(name, args);
  const page = nav.view(name, { ...args, from_page: 'LiveRoom' });
  void showSheetOverPage(<SocialOnLiveWrap {...look}>{page}</SocialOnLiveWrap>);
}
