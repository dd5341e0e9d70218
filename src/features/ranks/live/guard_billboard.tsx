import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { nav, type Route, showSheet, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { SheetHead } from '#/components/sheet_head';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import type { RoomController } from '#/features/room/room_controller';
import type { UserInfo } from '#/model/user';
import type { GiftRankUser } from '#/model/user_base';
import { GuardPages } from './guard_pages';

/** Lists who has given a user on the mic how much in this broadcast. */
export const showGuardBillboard = (room: RoomController, user: UserInfo) =>
  showSheet(<RankListWrap room={room} user={user} />, { full: true, dim: 0.3 });

const GUARDS = '/guard_list';

function RankListWrap({ room, user }: { room: RoomController; user: UserInfo }) {
  const rank = room.liveRanks.getLiveRankByUser(user.id);
  const guards = useModel(() => new GuardPages(room, rank));
  const route = useRoute();
  useRedraw(rank);
  return (
    <Panel style={s.panel}>
      <SheetHead title={`${user.nick}的${guards.board.name}`} note={`本场钻石：${rank.receivedDiamond}`} />
      <ToGuards onPress={() => toGuards(route, user)} />
      <RowsView
        list={guards}
        data={rank.rankUsers}
        picture="images/live_rank_empty.png"
        nobody="等你来守护TA"
        top={50}
        row={(guard, i) => <Guard guard={guard} place={i + 1} />}
        style={s.list}
      />
    </Panel>
  );
}

const toGuards = (route: Route, user: UserInfo) => {
  if (route.close()) void nav.push(GUARDS, { user_info: user });
};

const ToGuards = ({ onPress }: { onPress: () => void }) => (
  <Tap guard role="button" onPress={onPress} style={s.link}>
    <Img src="images/guard_sign.png" width={30} height={30} style={s.clear} />
    <Txt size={14} color={colors.amber}>
      TA的守护榜
    </Txt>
    <Icon name="caret-right-bold" size={12} color={colors.amber} />
  </Tap>
);

const PLACES = ['first', 'second', 'third'];

function Guard({ guard, place }: { guard: GiftRankUser; place: number }) {
  const medal = PLACES[place - 1];
  return (
    <View style={s.row}>
      <View style={s.place}>
        {medal ? (
          <Img src={`images/guard_${medal}.png`} width={30} height={30} style={s.clear} />
        ) : (
          <Txt size={16} weight={600} color={colors.faint}>
            {place}
          </Txt>
        )}
      </View>
      <Tap guard onPress={() => void jumpUtil.jumpToUserDataPage(guard.uid ?? 0, { fromPage: 'guard_list' })}>
        <Img src={guard.portrait} width={40} height={40} radius={20} placeholder="images/avatar_default.png" />
      </Tap>
      <View style={s.name}>
        <Txt size={16} weight={500} color={colors.ink} lines={1}>
          {guard.nick}
        </Txt>
        <View style={s.tags}>
          <SexAgeTagWidget age={guard.age} gender={guard.gender} height={13} />
        </View>
      </View>
      <Txt size={14} weight={600} color={colors.accent}>
        {guard.diamond}钻石
      </Txt>
    </View>
  );
}

const s = {
  ...sheet({
    link: { height: 40, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 2 },
    clear: { backgroundColor: 'transparent' },
    list: { flex: 1 },
    row: { height: 69, paddingRight: 20, flexDirection: 'row', alignItems: 'center' },
    place: { width: 56, alignItems: 'center' },
    name: { flex: 1, marginHorizontal: 12, gap: 4 },
    tags: { flexDirection: 'row' },
  }),
  panel: { height: screen.height * 0.65 },
};
