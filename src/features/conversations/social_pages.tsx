import { nav, type PageArgs, type PageName } from '#/base/navigation';
import { SocialOnLiveWrap } from '#/features/chat/social_on_live_wrap';
import { RoomAgent } from '#/features/room/room_agent';
import { showSheetOverPage } from '#/utils/dialog_util';
import { pageOf } from './models';

/** Opens one of the pages about people by its name. Over a room it is a sheet, and finds "LiveRoom" as its "from_page". */
export function openSocialPage<N extends PageName>(name: N, ...args: PageArgs<N>) {
  if (!RoomAgent.getLatestJoinRoom()) return void nav.push(name, ...args);
  const inSheet = [{ ...(args[0] as object), from_page: 'LiveRoom' }] as unknown as PageArgs<N>;
  const isClub = name === pageOf('corner'); // its chat tells itself what is new
  void showSheetOverPage(
    <SocialOnLiveWrap suppressMessagePopTips={isClub} hidesActivities={isClub}>
      {nav.view(name, ...inSheet)}
    </SocialOnLiveWrap>,
    { args: args[0] },
  );
}
