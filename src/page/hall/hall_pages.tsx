import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NearByChooseWidget } from '#/features/whom_to_meet/near_by_choose';
import { DatingTagModel } from '#/model/dating_hall';
import { GloryListWidget } from './glory_list';
import { HallBanners } from './hall_banners';
import type { HallTab } from './hall_events';
import { LiveRooms, PrivateRooms, SevenRooms } from './hall_lists';
import type { LiveDatingState } from './hall_state';
import { ChartRoomListWidget } from './karaoke_list';
import { RankingBanners } from './ranking_banners';
import { RecommendBtnWidget } from './recommend_btn';
import { RoomGrid } from './room_grid';

/** What each of the hall's tabs shows. */
export const hallPages: Record<HallTab, (hall: LiveDatingState) => ReactNode> = {
  live: ({ isTipShown }) => <LiveRoomListWidget hasTip={isTipShown} />,
  seven: () => <SevenRoomListWidget />,
  private: () => <PrivateRoomListWidget />,
  chat: ({ chatRoom }) => <ChartRoomListWidget myRoomInfo={chatRoom} />,
};

const RECOMMENDED = new DatingTagModel({ index: 0, title: '推荐' });

/** `hasTip`: a tip for the header covers the place of the button. */
function LiveRoomListWidget({ hasTip }: { hasTip: boolean }) {
  const list = useModel(() => new LiveRooms());
  const { banners, glory, isKnown, rows } = list;
  const news = banners.length > 0 && <HallBanners banners={banners} />;
  const ranks = <GloryListWidget ranks={glory} />;
  return (
    <View style={s.page}>
      <View style={s.filters}>
        <NearByChooseWidget />
        {!hasTip && <RecommendBtnWidget />}
      </View>
      <RoomGrid
        list={list}
        listKey="hall"
        tagModel={RECOMMENDED}
        header={
          isKnown &&
          !rows.length && (
            <>
              {news}
              {ranks}
            </>
          )
        }
        below={(row, last) => (
          <>
            {row === Math.min(1, last) && news}
            {row === Math.min(4, last) && ranks}
          </>
        )}
        nobody="这里还没有开播的房间"
        hint="换个地区或年龄看看"
      />
    </View>
  );
}

function SevenRoomListWidget() {
  const list = useModel(() => new SevenRooms());
  return (
    <View style={s.page}>
      <Kinds list={list} />
      <RoomGrid
        list={list}
        listKey="seven"
        recommended={list.recommended}
        nobody="暂时没有更多交友房，去相亲房看看吧"
        picture="images/im_no_group.png"
      />
    </View>
  );
}

function Kinds({ list }: { list: SevenRooms }) {
  if (!list.kinds.length) return null;
  return (
    <Strip style={s.kinds} contentContainerStyle={s.chips}>
      {list.kinds.map(({ id, label }) => {
        const isChosen = id === list.chosen;
        return (
          <Tap
            key={id}
            role="radio"
            aria-checked={isChosen}
            hitSlop={6}
            onPress={() => list.choose(id)}
            style={[s.chip, isChosen && s.chosen]}
          >
            <Txt size={12} weight={600} color={isChosen ? colors.accent : colors.faint}>
              {label}
            </Txt>
          </Tap>
        );
      })}
    </Strip>
  );
}

function PrivateRoomListWidget() {
  const list = useModel(() => new PrivateRooms());
  return (
    <RoomGrid
      list={list}
      listKey="hall_private"
      header={<RankingBanners rankings={list.rankings} />}
      recommended={list.recommended}
      nobody="暂时没有开播的专属房间，去看看其他相亲直播间吧"
      picture="images/im_no_group.png"
    />
  );
}

const s = sheet({
  page: { flex: 1 },
  filters: {
    height: 42,
    marginBottom: 4,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  kinds: { flexGrow: 0 },
  chips: { paddingHorizontal: 14, paddingBottom: 12, gap: 8 },
  chip: {
    height: 30,
    paddingHorizontal: 15,
    borderRadius: 15,
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  chosen: { backgroundColor: colors.white },
});
