/*
 * Shows the members of a host's fan group as a list, with a button below it to join or leave. It
 * can stand in a sheet of its own, or be embedded elsewhere through the exported component, with
 * more detail for each member if wanted. Rows come from the room's member list, and the button
 * runs the follows controller's actions, so other views of the same room see the same state.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { SheetHead } from '#/components/sheet_head';
import { PersonRow } from '#/features/room/person_row';
import type { RoomController } from '#/features/room/room_controller';
import { UserFlag } from '#/model/user_flag';
import { basicFacts } from '#/utils/user_texts';

/**
 * Goes along with each tap on a member, to tell the person's page where it was opened from.
 */
const PLACE = { fromPage: 'live_room_group_list', enter: 'active_group' };

export const showFollowsUserList = (room: RoomController) =>
  showSheet(<FollowsUserListWidget room={room} />, { full: true });

const FollowsUserListWidget = ({ room }: { room: RoomController }) => (
  <Panel style={s.panel}>
    <FanGroup room={room} />
  </Panel>
);

interface FanGroupProps {
  room: RoomController;
  /** Also shows the members' age, place and height, and a mark for certified names. */
  isDetailed?: boolean;
}

/** The users who follow the host of a room. Everybody but the host can join and leave here. */
export function FanGroup({ room, isDetailed }: FanGroupProps) {
  // Nothing is loaded here. The follows controller refreshes this list just before it opens a
  // sheet.
  const { memberList } = room.follows;
  return (
    <>
      <SheetHead title="粉丝团成员" />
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
              !!(user.userFlag & UserFlag.realName) && (
                <Img src="images/base_assest_head_new.png" width={16} height={16} />
              )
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
  // Membership is read anew on each redraw, so text, kind and action change together. While it is
  // still undefined, the button offers to follow.
  useRedraw(room);
  const { change, handleAddFollows, handleDeleteFollows, isMember } = room.follows;
  return (
    <View style={s.foot}>
      <JhButton
        guard
        text={isMember ? '取消关注' : '关注'}
        kind={isMember ? 'quiet' : 'main'}
        act={change}
        width={260}
        onPressed={isMember ? handleDeleteFollows : handleAddFollows}
      />
    </View>
  );
}

/**
 * The panel takes 65% of the screen's height, such as 520 of 800. It is computed from the real
 * screen and so stays outside sheet(), through which the fixed sizes go.
 */
const s = {
  ...sheet({
    list: { flex: 1 },
    foot: { paddingTop: 8, paddingBottom: 16, alignItems: 'center' },
  }),
  panel: { height: screen.height * 0.65 },
};
