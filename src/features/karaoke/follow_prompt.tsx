import { View } from 'react-native';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import type { HostInfoController } from './follow_feature';

/** Asks somebody who has stayed for a while to follow the room. */
export const showAttentionRoom = (follow: HostInfoController) =>
  showSheet((route) => <AttentionRoomWidget follow={follow} route={route} />, { full: true });

function AttentionRoomWidget({ follow, route }: { follow: HostInfoController; route: Route }) {
  const { nick = '', portrait } = follow.roomInfo.creator ?? {};
  const agree = () => {
    route.close();
    void follow.handleAttentionBtnTap();
    TrackChatRoom.trackChatRoomYindaoguanzhu();
  };
  return (
    <View style={s.sheet}>
      <Panel style={s.card}>
        <Txt size={18} weight={600} color={colors.ink} lines={1}>
          {nick}的房间
        </Txt>
        <Txt size={14} color={colors.faint}>
          对我感兴趣就关注我的房间呗
        </Txt>
        <Tap role="button" onPress={agree} style={s.button}>
          <Img src="images/chat_open_room_add.png" width={16} height={16} style={s.clear} />
          <Txt size={16} weight={600} color={colors.accent}>
            关注房间
          </Txt>
        </Tap>
      </Panel>
      <View style={s.face}>
        <Img src={portrait} width={72} height={72} radius={36} placeholder="images/avatar_default.png" />
      </View>
    </View>
  );
}

const s = sheet({
  sheet: { paddingTop: 38, alignItems: 'center' },
  card: { alignSelf: 'stretch', paddingTop: 52, gap: 8, alignItems: 'center' },
  face: { position: 'absolute', top: 0, padding: 3, borderRadius: 39, backgroundColor: colors.card },
  button: {
    alignSelf: 'stretch',
    height: 56,
    marginTop: 18,
    gap: 4,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  clear: { backgroundColor: 'transparent' },
});
