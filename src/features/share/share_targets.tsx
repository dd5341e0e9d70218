import { useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { h, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import { H_Tab, H_TabBar, sheetTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { AreaTagWidget, HostRoleLevelTag, UserLevelTagWidget } from '#/components/tag/user_tags';
import type { PagedRows } from '#/control/paged_rows';
import { FramedAvatar } from '#/features/avatar/framed_avatar';
import { BlindDateBarItem } from '#/features/clubs/club_row';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import { dateTimeText } from '#/utils/time_util';
import { getProvince } from '#/utils/user_texts';
import { CloseFriends, Clubs, Friends, RecentContacts } from './contacts';
import { offerToSend } from './send_shared';
import { isHostInvite, type Shared } from './shared';

/** Lets the user choose one of his people, or a club, to tell of something. */
export const showShareTargets = (shared: Shared) =>
  void showModalBottomSheetWithAlpha(<ShareTargets shared={shared} />, { full: true, dim: 0.3 });

function ShareTargets({ shared }: { shared: Shared }) {
  const route = useRoute();
  const [tabs] = useState(() => new TabController());
  const send = (to: UserInfo | Group) => void offerToSend(shared, to, route);
  const liveId = shared.type === 'room' ? shared.room.liveId : undefined;
  const people = [
    ['最近联系', () => new RecentContacts(liveId)],
    ['好友', () => new Friends()],
    ['密友', () => new CloseFriends()],
  ] as const;
  const titles = [...people.map(([title]) => title), ...(shared.type === 'room' ? ['相亲吧'] : [])];
  // Who has bid or wished lately matters to whoever leads a wish auction, not in a chat room.
  const tellsTimes = isHostInvite() && !(shared.type === 'room' && shared.room.roomType === 'ROOMCHAT');
  return (
    <Panel style={s.panel}>
      <H_TabBar tabs={titles.map((title) => <H_Tab key={title} text={title} />)} controller={tabs} {...sheetTabs} />
      <H_TabBarView controller={tabs}>
        {people.map(([title, make]) => (
          <People key={title} make={make} tellsTimes={tellsTimes} onChoose={send} />
        ))}
        {shared.type === 'room' && <OwnClubs onChoose={send} />}
      </H_TabBarView>
    </Panel>
  );
}

interface PeopleProps {
  make: () => PagedRows<UserInfo>;
  tellsTimes: boolean;
  onChoose: (user: UserInfo) => void;
}

function People({ make, tellsTimes, onChoose }: PeopleProps) {
  const list = useModel(make);
  return (
    <RowsView
      list={list}
      nobody="暂无数据"
      picture="images/noFriendsPlace.png"
      top={40}
      row={(user) => <Person user={user} tellsTimes={tellsTimes} onPress={() => onChoose(user)} />}
      style={s.list}
    />
  );
}

function Person({ user, tellsTimes, onPress }: { user: UserInfo; tellsTimes: boolean; onPress: () => void }) {
  const { bidTime, levelInfo, sellTime } = user;
  const level = levelInfo?.level ?? 0;
  return (
    <Tap guard role="button" aria-label={user.nick} onPress={onPress} style={s.row}>
      <FramedAvatar user={user} fromPage="auction_shared_recent" />
      <View style={s.about}>
        <Txt size={16} weight={500} color={colors.ink} lines={1}>
          {user.nick}
        </Txt>
        <View style={s.tags}>
          <AreaTagWidget text={getProvince(user.location)} height={16} />
          {level > 0 && <UserLevelTagWidget level={level} height={16} />}
          {!!user.role && <HostRoleLevelTag user={user} />}
        </View>
        {tellsTimes && bidTime > 0 && <Time of="竞拍" seconds={bidTime} />}
        {tellsTimes && sellTime > 0 && <Time of="许愿" seconds={sellTime} />}
      </View>
    </Tap>
  );
}

const Time = ({ of, seconds }: { of: string; seconds: number }) => (
  <Txt size={12} color={colors.faint}>
    上次{of}时间：
    {dateTimeText(seconds * 1000)
      .slice(0, 10)
      .replaceAll('-', '.')}
  </Txt>
);

function OwnClubs({ onChoose }: { onChoose: (club: Group) => void }) {
  const list = useModel(() => new Clubs());
  return (
    <RowsView
      list={list}
      nobody="暂无数据"
      picture="images/noFriendsPlace.png"
      top={40}
      row={(club) => (
        <BlindDateBarItem club={club} listKind="my_group" fromPage="all" itemCallback={() => onChoose(club)} />
      )}
      style={s.list}
    />
  );
}

const s = {
  ...sheet({
    list: { flex: 1 },
    row: {
      minHeight: 78,
      paddingVertical: 12,
      paddingHorizontal: 16,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
    },
    about: { flex: 1, gap: 6 },
    tags: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  }),
  panel: { height: h(460), paddingTop: h(12) },
};
