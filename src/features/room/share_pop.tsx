import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { nav, type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SheetHead } from '#/components/sheet_head';
import { Act } from '#/control/act';
import type { RoomInfo } from '#/model/room';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { ShareType, shareRoomToWeChat } from './share_room';
import { canShareToCorner, shareToCorner } from './share_to_club';

const WAYS: [type: ShareType, name: string, picture: string][] = [
  [ShareType.session, '微信好友', 'session'],
  [ShareType.timeline, '朋友圈', 'timeline'],
  [ShareType.corner, '相亲吧', 'corner'],
];

/** Where the user can tell others of a room. */
export function showSharePop(room: RoomInfo) {
  void showSheet((route) => <SharePopWidget room={room} route={route} />);
  const { roomType: room_type = '', roomId: room_id = '', token = '' } = room;
  maidianApi.upload('room_share_click', 'click', { room_type, room_id, token });
}

function SharePopWidget({ room, route }: { room: RoomInfo; route: Route }) {
  const ways = WAYS.filter(([type]) => type !== ShareType.corner || canShareToCorner());
  const share = async (type: ShareType) => {
    if (type === ShareType.corner) await ShowProgressHud.during(shareToCorner(room));
    else if (!(await shareRoomToWeChat(room, type === ShareType.timeline))) return;
    nav.remove(route);
  };
  const sharing = useModel(() => new Act(share));
  return (
    <Panel foot={34} style={s.panel}>
      <SheetHead title="分享直播间" />
      <View style={s.ways}>
        {ways.map(([type, name, picture]) => (
          <Tap key={type} sinks guard role="button" onPress={() => void sharing.run(type)} style={s.way}>
            <Img src={`images/share_btn_${picture}.png`} width={54} height={54} style={s.clear} />
            <Txt size={14} color={colors.muted}>
              {name}
            </Txt>
          </Tap>
        ))}
      </View>
    </Panel>
  );
}

const s = sheet({
  panel: { paddingHorizontal: 20 },
  ways: { marginTop: 8, flexDirection: 'row' },
  way: { flex: 1, alignItems: 'center', gap: 10 },
  clear: { backgroundColor: 'transparent' },
});
