import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { datingAction } from '#/api/dating_action';
import { Controller, useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { LiveRoomProps } from '#/page/live_room/live_room_state';
import { RoomPresenter } from '#/page/live_room/room_presenter';
import { ScrollLiveRoom } from '#/page/live_room/scroll_live_room';
import { Dadavav } from '#/utils/dadavav';
import { enter } from './home';

/** Swiping from room to room, with pages that tell what happens to them. */
export default function SwipeLab() {
  const start = async () => {
    await enter('陈默');
    const [, , room] = (await datingAction.doGetList(0, '', '')).roomList;
    const me = Dadavav.instance.currentLogonUser;
    if (!room || !me) return;
    const props = { roomInfo: room, roomUser: { user: me, role: 'audience' }, jumpSource: 'hall' } as const;
    void nav.pushView(<ScrollLiveRoom {...props} LiveRoom={SampleRoom} />);
  };
  return (
    <View style={s.page}>
      <Tap sinks onPress={start} style={s.button}>
        <Txt size={16} color="#ffffff">
          进入直播间
        </Txt>
      </Tap>
    </View>
  );
}

let begun = 0;

/** Enters nothing, but says when it would. */
class SampleRoomState extends Controller {
  readonly number = ++begun;
  isAlone = false;

  constructor(readonly roomInfo: LiveRoomProps['roomInfo']) {
    super();
  }

  override onInit() {
    RoomPresenter.onRoomInitState(this);
  }

  override onClose() {
    RoomPresenter.onRoomDispose(this);
  }

  onRoomStateReady() {
    if (this.isAlone) return;
    this.isAlone = true;
    this.after(200, () => emiter.emit('join_room_success'));
    this.update();
  }
}

function SampleRoom({ roomInfo, jumpSource, showBgCoverFilter }: LiveRoomProps) {
  const state = useModel(() => new SampleRoomState(roomInfo));
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => setSeconds((passed) => passed + 1), 1000);
    return () => clearInterval(timer);
  }, []);
  return (
    <View style={s.room} testID="room">
      <Img src={roomInfo.showRoomPic} width={220} height={220} radius={110} />
      <Txt size={22} weight={600} color="#ffffff">
        {roomInfo.showRoomName}
      </Txt>
      <Txt size={14} color="#ffffff">
        第 {state.number} 页 · {state.isAlone ? '已进入' : '等待'} · {jumpSource} · {seconds} 秒
        {showBgCoverFilter && ' · 有遮罩'}
      </Txt>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.ground },
  button: { paddingHorizontal: 30, paddingVertical: 12, borderRadius: 24, backgroundColor: colors.accent },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
});
