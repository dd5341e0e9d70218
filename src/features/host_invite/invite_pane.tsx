import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { AllLoaded } from '#/components/all_loaded';
import { RowsView } from '#/components/rows_view';
import { PreparApprenticeState as State } from '#/features/room/people/host_invite_lists';
import type { RoomController } from '#/features/room/room_controller';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import type { InviteTab } from './host_invite_sheet';
import { InviteRow } from './invite_row';

const EMPTY: Record<InviteTab, string> = {
  room: '直播间内暂无可邀请用户',
  recommend: '暂无推荐用户',
  group: '粉丝团内暂无用户可邀请',
  joined_live: '暂无上过麦的用户可邀请',
  friend: '暂无好友可邀请',
  apprentice: '暂无预备徒弟可邀请',
};

/** Whether a button below the list invites everybody on it. */
export const hasOneKey = (tab: InviteTab) => tab !== 'room' && tab !== 'apprentice';

interface PaneProps {
  tab: InviteTab;
  room: RoomController;
}

interface ListPaneProps extends PaneProps {
  isShown: boolean;
}

/** One list of the sheet, with its filter above. */
export function InvitePane({ tab, room, isShown }: ListPaneProps) {
  const people = room.roomHostInviteListController;
  const list = tab === 'room' ? undefined : people.lists[tab];
  useRedraw(people);
  useRedraw(list ?? room.onlineUsersController);
  useRedraw(room.onLiveUsersController); // users on the mic aren't listed
  const all: readonly UserInfo[] = list?.rows ?? room.onlineUsersController.onlineUsers;
  const users = tab === 'apprentice' ? all : people.filterUsers(all);
  const row = (user: UserInfo) => <InviteRow user={user} tab={tab} room={room} />;
  const end = <View style={s.end}>{users.length > 0 && <AllLoaded />}</View>;
  useEffect(() => {
    if (isShown && !users.length) void list?.more(); // users on the next page may pass the filter
  });
  return (
    <View style={[s.pane, hasOneKey(tab) && s.aboveKey]}>
      {tab === 'apprentice' ? <ApprenticeStates room={room} /> : <Filter tab={tab} room={room} />}
      {list ? (
        <RowsView list={list} data={users} row={row} nobody={EMPTY[tab]} top={50} footer={end} style={s.list} />
      ) : (
        <PagedList data={users} row={row} empty={<NoData text={EMPTY[tab]} top={50} />} footer={end} style={s.list} />
      )}
    </View>
  );
}

const FILTERS = [
  { gender: Gender.unknown, name: '全部' },
  { gender: Gender.male, name: '只看男' },
  { gender: Gender.female, name: '只看女' },
];

function Filter({ tab, room }: PaneProps) {
  const [isOpen, setIsOpen] = useState(false);
  const people = room.roomHostInviteListController;
  const { activeInviteLeftCount: left, activeInviteTotalCount: most, selectedFilterGender } = people;
  const choose = (gender: Gender) => {
    setIsOpen(false);
    people.setFilter(gender);
  };
  return (
    <View style={s.head}>
      <Tap role="button" hitSlop={8} aria-expanded={isOpen} onPress={() => setIsOpen(!isOpen)} style={s.pill}>
        <Txt size={12} weight={500} color={colors.accent}>
          {FILTERS.find(({ gender }) => gender === selectedFilterGender)?.name}
        </Txt>
        <Img src="images/live_room_down.png" width={10} height={6} style={[s.arrow, isOpen && s.turned]} />
      </Tap>
      {tab === 'recommend' ? (
        people.lists.recommend.isKnown && (
          <Txt size={12} color={colors.faint}>
            剩余邀请{' '}
            <Txt weight={600} color={left ? colors.ink : colors.danger}>
              {left}
            </Txt>
            <Txt weight={600} color={colors.ink}>
              /{most}
            </Txt>
          </Txt>
        )
      ) : (
        <Txt size={12} color={colors.faint} lines={1} style={s.hint}>
          为您自动筛选以下满足上麦条件的用户
        </Txt>
      )}
      {isOpen && (
        <View style={s.choices}>
          {FILTERS.map(({ gender, name }) => (
            <Tap key={name} role="menuitem" onPress={() => choose(gender)} style={s.choice}>
              <Txt size={14} color={gender === selectedFilterGender ? colors.accent : colors.ink}>
                {name}
              </Txt>
            </Tap>
          ))}
        </View>
      )}
    </View>
  );
}

const STATES: [state: State, name: string, event: string][] = [
  [State.free, '空闲', 'free'],
  [State.onLive, '在麦上', 'busy'],
];

function ApprenticeStates({ room }: { room: RoomController }) {
  const people = room.roomHostInviteListController;
  const choose = (state: State, event: string) => {
    const isNew = people.preparApprenticeStateSelect !== state;
    people.setApprenticeState(isNew ? state : State.all);
    if (!isNew) return;
    maidianApi.upload(`room_prepared_matchmaker_${event}_page_show`, 'visit');
    maidianApi.upload(`room_prepared_matchmaker_${event}_tab_click`, 'click');
  };
  return (
    <View style={[s.head, s.states]}>
      {STATES.map(([state, name, event]) => {
        const isChosen = people.preparApprenticeStateSelect === state;
        return (
          <Tap
            key={name}
            role="button"
            hitSlop={{ top: 8, bottom: 8 }}
            aria-pressed={isChosen}
            onPress={() => choose(state, event)}
            style={s.pill}
          >
            <Txt size={12} weight={500} color={isChosen ? colors.accent : colors.faint}>
              {name}
            </Txt>
          </Tap>
        );
      })}
    </View>
  );
}

const s = sheet({
  pane: { flex: 1 },
  aboveKey: { paddingBottom: 54 },
  head: {
    zIndex: 1,
    height: 40,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  states: { justifyContent: 'flex-start', gap: 8 },
  pill: {
    height: 24,
    paddingHorizontal: 11,
    borderRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.blush,
  },
  arrow: { backgroundColor: 'transparent' },
  turned: { transform: [{ rotate: '180deg' }] },
  hint: { flexShrink: 1, marginLeft: 12 },
  choices: {
    position: 'absolute',
    top: 36,
    left: 16,
    width: 110,
    paddingVertical: 4,
    borderRadius: 12,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  choice: { height: 38, paddingHorizontal: 16, justifyContent: 'center' },
  list: { flex: 1 },
  end: { paddingVertical: 14 },
});
