import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { NearByChooseWidget } from '#/components/condition/near_by_choose';
import { DatingTagModel } from '#/model/dating_hall';
import type { HallTab } from './hall_events';
import { ChatRooms, LiveRooms, PrivateRooms, SevenRooms } from './hall_lists';
import { RoomGrid } from './room_grid';

/** What each of the hall's tabs shows. */
export const hallPages: Record<HallTab, () => ReactNode> = {
  live: () => <LiveRoomListWidget />,
  seven: () => <SevenRoomListWidget />,
  private: () => <PrivateRoomListWidget />,
  chat: () => <ChartRoomListWidget />,
};

const RECOMMENDED = new DatingTagModel({ index: 0, title: '推荐' });

function LiveRoomListWidget() {
  const list = useModel(() => new LiveRooms());
  return (
    <View style={s.page}>
      <View style={s.filters}>
        <NearByChooseWidget />
      </View>
      <RoomGrid
        list={list}
        listKey="hall"
        tagModel={RECOMMENDED}
        nobody="这里还没有开播的房间"
        hint="换个地区或年龄看看"
      />
    </View>
  );
}

function SevenRoomListWidget() {
  const list = useModel(() => new SevenRooms());
  return <RoomGrid list={list} listKey="seven" nobody="暂时没有更多交友房，去相亲房看看吧" />;
}

function PrivateRoomListWidget() {
  const list = useModel(() => new PrivateRooms());
  return <RoomGrid list={list} listKey="hall_private" nobody="暂时没有开播的专属房间，去看看其他相亲直播间吧" />;
}

function ChartRoomListWidget() {
  const list = useModel(() => new ChatRooms());
  return <RoomGrid list={list} listKey="chat_room_list" nobody="暂无房间" hint="自己创建个房间玩玩呗" />;
}

const s = sheet({
  page: { flex: 1 },
  filters: { paddingHorizontal: 12, paddingBottom: 10 },
});
