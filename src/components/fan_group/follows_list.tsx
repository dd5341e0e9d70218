import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { PersonRow } from '#/components/room/person_row';
import { RowsView } from '#/components/rows_view';
import { jumpUtil } from '#/control/jump_util';
import type { RoomController } from '#/control/room/room_controller';
import { UserFlag } from '#/model/user_flag';
import { basicFacts } from '#/utils/user_texts';

const PLACE = { fromPage: 'live_room_group_list', enter: 'active_group' };

export const showFollowsUserList = (room: RoomController) =>
  showSheet(<FollowsUserListWidget room={room} />, { full: true });

const FollowsUserListWidget = ({ room }: { room: RoomController }) => (
  <Panel radius={20} style={s.panel}>
    <FanGroup room={room} />
  </Panel>
);

interface FanGroupProps {
  room: RoomController;
  /** Tells of the members in words, and whose papers are known. */
  isDetailed?: boolean;
}

/** Who follows the host of a room. Others than the host can join them here and leave them. */
export function FanGroup({ room, isDetailed }: FanGroupProps) {
  const { memberList } = room.follows;
  return (
    <>
      <Txt size={16} weight={600} color={colors.ink} style={s.title}>
        粉丝团成员
      </Txt>
      <RowsView
        list={memberList}
        picture="images/live_rank_empty.png"
        nobody="暂无粉丝团成员"
        top={50}
        row={(user) => (
          <PersonRow
            user={user}
            about={isDetailed ? basicFacts(user) : undefined}
            mark={
              isDetailed &&
              !!(user.userFlag & UserFlag.realName) && <Icon name="seal-check-fill" size={14} color="#4a8cff" />
            }
            onPress={() => void jumpUtil.jumpToUserDataPage(user, PLACE)}
          />
        )}
        style={s.list}
      />
      {!room.isOwner && <OperateFollowStatusBtn room={room} />}
    </>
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
