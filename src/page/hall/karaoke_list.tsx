import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { JhButton } from '#/components/jh_button';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { trackHallChatRoomEmpty } from '#/control/track/track_hall';
import type { ListKey } from '#/features/live_card/live_card';
import { jumpToRoom } from '#/features/room/jump_to_room';
import type { RoomInfo } from '#/model/room';
import { getChatRoomListFunctionTips, setChatRoomListFunctionTips } from '#/utils/prefs/home';
import { ChatRooms } from './hall_lists';
import { KnownPeopleStrip } from './known_people_strip';
import { GridTitle, RoomGrid } from './room_grid';

interface ChatRoomListProps {
  /** The user's own chat room. */
  myRoomInfo?: RoomInfo;
  listKey?: ListKey;
}

/** Rooms to chat and to sing in. */
export function ChartRoomListWidget({ myRoomInfo, listKey = 'chat_room_list' }: ChatRoomListProps) {
  const list = useModel(() => new ChatRooms());
  useRedraw(list.people);
  const isAlone = !list.people.rows.length;
  return (
    <RoomGrid
      list={list}
      listKey={listKey}
      header={
        <>
          <KnownPeopleStrip people={list.people} />
          {list.rows.length > 0 && <RoomsTitle />}
        </>
      }
      nobody="暂无房间"
      hint="自己创建个房间玩玩呗"
      top={isAlone ? undefined : 24}
      noMore={list.noMore && !isAlone}
    >
      <JhButton
        text={myRoomInfo ? '我的房间' : '创建房间'}
        width={144}
        onPressed={() => void openOwn(myRoomInfo)}
        size="medium"
      />
    </RoomGrid>
  );
}

async function openOwn(room?: RoomInfo) {
  if (room) {
    trackHallChatRoomEmpty();
    return jumpToRoom(room, 'chatroom_hall');
  }
  await nav.push('/open_chat_room', { fromBtn: 'empty' });
  Logger.info('back to live dating from open chat room page');
}

function RoomsTitle() {
  const [isNew, setIsNew] = useState(() => !getChatRoomListFunctionTips());
  useEffect(() => void (isNew && setChatRoomListFunctionTips()), [isNew]);
  return (
    <View style={s.title}>
      <GridTitle text="一起嗨吧" />
      {isNew && (
        <View style={s.tip}>
          <TipsWithAnimationWidget
            text="点开房间，进来聊天唱歌"
            displayTime={5000}
            triangleDirection="left"
            bobbing={2000}
            fontSize={12}
            callback={() => setIsNew(false)}
          />
        </View>
      )}
    </View>
  );
}

const s = sheet({
  title: { flexDirection: 'row' },
  tip: { position: 'absolute', left: 92, top: 0 },
});
