import { View } from 'react-native';
import { auctionAction } from '#/api/auction_action';
import { useModel } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { SheetHead } from '#/components/sheet_head';
import { AreaTagWidget, HostRoleLevelTag, UserLevelTagWidget } from '#/components/tag/user_tags';
import { PagedRows } from '#/control/paged_rows';
import { PersonRow } from '#/features/room/person_row';
import type { RoomController } from '#/features/room/room_controller';
import { PlayRoomUser } from '#/model/listed_users';
import type { RoomInfo } from '#/model/room';
import { readEach } from '#/utils/read_each';

const PLACE = { fromPage: 'acction_room_focus_list', enter: 'active_group' };

class RoomFollowers extends PagedRows<PlayRoomUser> {
  /** One row more than the sheet has room for, so that it can be scrolled to the next page. */
  protected override readonly enough = 6;

  constructor(readonly roomInfo: RoomInfo) {
    super();
  }

  async load(lastId = 0) {
    const { liveId = '', creator } = this.roomInfo;
    const answer = await auctionAction.doGetAttentionList(liveId, lastId, 4, creator?.id);
    const page = answer.read(({ list, last_id, has_more }) => ({
      items: readEach(list, PlayRoomUser),
      next: has_more === 0 ? undefined : Number(last_id) || undefined,
    }));
    return page ?? answer;
  }
}

/** Who follows a room. */
export const showRoomFollowers = (room: RoomController) =>
  showSheet(<AuctionRoomFocusList roomInfo={room.roomInfo} />, { full: true });

function AuctionRoomFocusList({ roomInfo }: { roomInfo: RoomInfo }) {
  const followers = useModel(() => new RoomFollowers(roomInfo));
  return (
    <Panel style={s.panel}>
      <SheetHead title="关注列表" />
      <RowsView
        list={followers}
        picture="images/live_rank_empty.png"
        nobody="暂无成员"
        top={20}
        row={(user) => (
          <PersonRow
            user={user}
            mark={<Rank user={user} />}
            tag={
              <>
                <AreaTagWidget text={user.location} height={13} />
                <UserLevelTagWidget level={user.levelInfo?.level ?? 0} height={16} />
                <HostRoleLevelTag user={user} />
              </>
            }
            onPress={() => void jumpUtil.jumpToUserDataPage(user, PLACE)}
          />
        )}
        style={s.list}
      />
    </Panel>
  );
}

function Rank({ user: { isHost, isOwner } }: { user: PlayRoomUser }) {
  if (!isHost && !isOwner) return null;
  return (
    <View style={s.rank}>
      <Txt size={10} color={colors.muted}>
        {isHost === 1 ? '主持人' : '房主'}
      </Txt>
    </View>
  );
}

const s = sheet({
  panel: { height: 375 },
  list: { flex: 1 },
  rank: { paddingHorizontal: 5, paddingVertical: 1, borderRadius: 4, backgroundColor: colors.blush },
});
