import { nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { SocialOnLiveWrap } from '#/features/chat/social_on_live_wrap';
import { RoomAgent } from '#/features/room/room_agent';
import { showSheetOverPage } from '#/utils/dialog_util';
import { pageOf } from './models';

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
