import { View } from 'react-native';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import type { HostInfoController } from './follow_feature';

/** Asks the user to follow the room after a while in it. */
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
      <Panel foot={16} style={s.card}>
        <Txt size={18} weight={600} color={colors.ink} lines={1}>
          {nick}的房间
        </Txt>
        <Txt size={14} color={colors.faint}>
          对我感兴趣就关注我的房间呗
        </Txt>
        <JhButton icon="plus-bold" text="关注房间" width={260} onPressed={agree} style={s.button} />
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
  button: { marginTop: 16 },
});
