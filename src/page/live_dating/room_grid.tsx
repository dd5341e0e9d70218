import { ActivityIndicator, View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { JhButton } from '#/components/jh_button';
import { type ListKey, LiveCard } from '#/components/live_card/live_card';
import type { DatingTagModel } from '#/model/dating_hall';
import { HallBanners } from './hall_banners';
import type { RoomList } from './room_list';

interface RoomGridProps {
  list: RoomList;
  listKey: ListKey;
  tagModel?: DatingTagModel;
  /** Said where no room runs. */
  nobody: string;
  hint?: string;
}

/** The cards of a list of rooms, two in a row, with the banners after the second row. */
export function RoomGrid({ list, listKey, tagModel, nobody, hint }: RoomGridProps) {
  const { places, banners, isKnown, noMore } = list;
  const rows = places.filter((_, i) => i % 2 === 0);
  const bannerRow = banners.length ? Math.min(1, rows.length - 1) : undefined;
  return (
    <PagedList
      ref={list.view}
      data={rows}
      row={(_, row) => (
        <View>
          <View style={s.row}>
            {places.slice(2 * row, 2 * row + 2).map(({ room }, column) => (
              <View key={room.roomId} style={s.cell}>
                <LiveCard roomInfo={room} listKey={listKey} index={2 * row + column} tagModel={tagModel} />
              </View>
            ))}
          </View>
          {row === bannerRow && <HallBanners banners={banners} />}
        </View>
      )}
      empty={isKnown ? <NoData text={nobody} hint={hint} top={90} /> : <NotYet list={list} />}
      footer={isKnown && !noMore ? <Coming /> : undefined}
      noMore={noMore && places.length > 4}
      onRefresh={() => list.pull()}
      onMore={() => void list.more()}
      pull={PULL}
    />
  );
}

/** Before the first answer: where the cards will stand, or why they don't come. */
function NotYet({ list }: { list: RoomList }) {
  if (!list.trouble)
    return [0, 1, 2].map((row) => (
      <View key={row} style={s.row}>
        <Ghost />
        <Ghost />
      </View>
    ));
  const isOffline = list.trouble === 'offline';
  return (
    <NoData
      picture={isOffline ? 'images/no_network_icon.png' : undefined}
      text={isOffline ? '无可用网络' : '房间没有加载出来'}
      hint={isOffline ? '联网后会自动刷新' : '服务器有点忙，请稍后再试'}
      top={90}
    >
      <JhButton text="重试" color={colors.accent} width={132} height={40} radius={20} onPressed={() => list.retry()} />
    </NoData>
  );
}

const Ghost = () => (
  <View style={[s.cell, s.ghost]}>
    <View style={s.ghostFace} />
    <View style={s.ghostHost}>
      <View style={s.ghostPortrait} />
      <View style={s.ghostName} />
    </View>
  </View>
);

const Coming = () => (
  <View style={s.coming}>
    <ActivityIndicator color={colors.accentSoft} size={w(20)} />
  </View>
);

const PALE = 'rgba(222, 184, 210, 0.34)';
const PULL = { extent: 52, bottomMargin: 9 };

const s = sheet({
  row: { flexDirection: 'row', gap: 9, paddingHorizontal: 12, paddingBottom: 10 },
  cell: { flex: 1, maxWidth: 171 },
  ghost: { borderRadius: 14, overflow: 'hidden', backgroundColor: 'rgba(255, 255, 255, 0.8)' },
  ghostFace: { aspectRatio: 1, backgroundColor: PALE },
  ghostHost: { height: 46, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 9 },
  ghostPortrait: { width: 28, height: 28, borderRadius: 14, backgroundColor: PALE },
  ghostName: { width: 64, height: 12, borderRadius: 6, backgroundColor: PALE },
  coming: { height: 59, marginBottom: 54, alignItems: 'center', justifyContent: 'center' },
});
