import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { PersonRow } from '#/components/room/person_row';
import { RowsView } from '#/components/rows_view';
import { jumpUtil } from '#/control/jump_util';
import type { RoomController } from '#/control/room/room_controller';

const PLACE = { fromPage: 'live_room_group_list', enter: 'active_group' };

export const showFollowsUserList = (room: RoomController) =>
  showSheet(<FollowsUserListWidget room={room} />, { full: true });

/** The fan group of a room's host. Others than the host can join it here and leave it. */
function FollowsUserListWidget({ room }: { room: RoomController }) {
  const { memberList } = room.follows;
  return (
    <Panel radius={20} style={s.panel}>
      <Txt size={16} weight={600} color={colors.ink} style={s.title}>
        粉丝团成员
      </Txt>
      <RowsView
        list={memberList}
        picture="images/live_rank_empty.png"
        nobody="暂无粉丝团成员"
        top={50}
        row={(user) => <PersonRow user={user} onPress={() => void jumpUtil.jumpToUserDataPage(user, PLACE)} />}
        style={s.list}
      />
      {!room.isOwner && <OperateFollowStatusBtn room={room} />}
    </Panel>
  );
}

function OperateFollowStatusBtn({ room }: { room: RoomController }) {
  useRedraw(room);
  const { change, handleAddFollows, handleDeleteFollows, isMember } = room.follows;
  return (
    <View style={s.foot}>
      <Tap sinks guard role="button" onPress={isMember ? handleDeleteFollows : handleAddFollows}>
        <Gradient colors={isMember ? ['#ff8fb0', colors.accent] : ['#ffc24d', '#ff9f1a']} style={s.button}>
          <ActWords act={change}>
            <Txt size={16} weight={600} color="#ffffff">
              {isMember ? '取消关注' : '关注'}
            </Txt>
          </ActWords>
        </Gradient>
      </Tap>
    </View>
  );
}

const s = {
  ...sheet({
    title: { paddingVertical: 16, textAlign: 'center' },
    list: { flex: 1 },
    foot: { paddingTop: 8, paddingBottom: 16, alignItems: 'center' },
    button: { width: 280, height: 46, borderRadius: 23, alignItems: 'center', justifyContent: 'center' },
  }),
  panel: { height: screen.height * 0.65 },
};
