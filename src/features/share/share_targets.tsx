/*
 * Opens a bottom sheet of tabs in which each row is a person or a club that can receive the shared
 * thing. ShareTargets works out from the kind of share which tabs exist and whether rows tell
 * auction times, and hands one send function down to the tabs. A tab builds its own list through
 * useModel and draws it with RowsView. A tap passes the row's user or club back up to send, which
 * gives it to offerToSend with the share and the sheet's route.
 */
import { useState } from 'react';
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
import type { PagedRows } from '#/control/paged_rows';
import { FramedPerson } from '#/features/avatar/framed_person';
import { BlindDateBarItem } from '#/features/clubs/club_row';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import { dateTimeText } from '#/utils/time_util';
import { CloseFriends, Clubs, Friends, RecentContacts } from './contacts';
import { offerToSend } from './send_shared';
import { isHostInvite, type Shared } from './shared';

/** Lets the user choose a person or a club to send something to. */
export const showShareTargets = (shared: Shared) =>
  void showModalBottomSheetWithAlpha(<ShareTargets shared={shared} />, { full: true, dim: 0.3 });

function ShareTargets({ shared }: { shared: Shared }) {
  const route = useRoute();
  // Made once by the state initialiser, so the bar and the view keep sharing the same controller
  // when the sheet renders again.
  const [tabs] = useState(() => new TabController());
  const send = (to: UserInfo | Group) => void offerToSend(shared, to, route);
  const liveId = shared.type === 'room' ? shared.room.liveId : undefined;
  // Each entry holds a function rather than a list: rendering ShareTargets builds none, and People
  // hands the function to useModel.
  const people = [
    ['最近联系', () => new RecentContacts(liveId)],
    ['好友', () => new Friends()],
    ['密友', () => new CloseFriends()],
  ] as const;
  // Titles and views must stay in the same order and under the same condition. A room gives four
  // titles, the last for OwnClubs; a group or a web page gives three and no club view.
  const titles = [...people.map(([title]) => title), ...(shared.type === 'room' ? ['相亲吧'] : [])];
  // For a group or a web page the second half is true, so isHostInvite alone decides. Sharing a
  // ROOMCHAT room hides the times even from an auction's host.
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

const Person = ({ user, tellsTimes, onPress }: { user: UserInfo; tellsTimes: boolean; onPress: () => void }) => (
  <Tap guard role="button" aria-label={user.nick} onPress={onPress} style={s.row}>
    <FramedPerson user={user}>
      {tellsTimes && user.bidTime > 0 && <Time name="上次竞拍时间" seconds={user.bidTime} />}
      {tellsTimes && user.sellTime > 0 && <Time name="上次许愿时间" seconds={user.sellTime} />}
    </FramedPerson>
  </Tap>
);

const Time = ({ name, seconds }: { name: string; seconds: number }) => {
  // The factor turns seconds into milliseconds: 1700000000 becomes 1700000000000. The part before
  // the first space is kept, and a date written 2023-11-14 is shown as 2023.11.14.
  const [date = ''] = dateTimeText(seconds * 1000).split(' ');
  return (
    <Txt size={12} color={colors.faint}>
      {name}：{date.replaceAll('-', '.')}
    </Txt>
  );
};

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
  }),
  panel: { height: h(460), paddingTop: h(12) },
};
