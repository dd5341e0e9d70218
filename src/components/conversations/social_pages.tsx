import { nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { SocialOnLiveWrap } from '#/components/chat/social_on_live_wrap';
import { pageOf } from '#/control/conversations/models';
import { RoomAgent } from '#/control/room/room_agent';
import { showSheetOverPage } from '#/utils/dialog_util';

/** Opens one of the pages about people by its name. Over a room it is a sheet, and finds "LiveRoom" as its "from_page". */
export function openSocialPage(name: string, args: Json = {}, look: { suppressMessagePopTips?: boolean } = {}) {
  if (!RoomAgent.getLatestJoinRoom()) return void nav.push(name, args);
  const page = nav.view(name, { ...args, from_page: 'LiveRoom' });
  const hidesActivities = name === pageOf('corner'); // it has something of its own in their place
  void showSheetOverPage(
    <SocialOnLiveWrap {...look} hidesActivities={hidesActivities}>
      {page}
    </SocialOnLiveWrap>,
  );
}
