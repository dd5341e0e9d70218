import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { background } from '#/components/tag/argb';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomActivityModel } from '#/model/live_room_config';
import { RoomAgent } from '../room_agent';
import { openLink } from './message_taps';

/** The card of an activity, over a room or among its messages. */
export function LiveRoomActivityMessage({ activity }: { activity: LiveRoomActivityModel }) {
  const { title, tag, content, bottomBtnIcon, bgBegin, bgEnd, width, height, radius, uri } = activity;
  const colours = { colors: [bgBegin, bgEnd], stops: [0, 1], begin: 1, end: 9 };
  const follow = () => {
    if (!uri) return;
    const { gender, role } = Dadavav.instance.currentLogonUser ?? {};
    if (RoomAgent.getLatestJoinRoom())
      maidianApi.upload('Public_message_click', 'click', {
        Public_message_title: title,
        gender: gender === Gender.female ? '1' : '2',
        role: String(role),
      });
    openLink(uri, RoomAgent.getLatestJoinRoom()?.roomInfo);
  };
  return (
    <View style={[s.card, { width: w(width), height: w(height), borderRadius: w(radius) }, background(colours)]}>
      <View style={s.head}>
        <Txt size={16} weight={700} color={colors.white} lines={1} style={s.title}>
          {title}
        </Txt>
        {!!tag && <Img src={tag} height={18} style={s.clear} />}
      </View>
      <Txt size={12} lines={2} color={colors.pale} style={s.content}>
        {content}
      </Txt>
      {!!bottomBtnIcon && (
        <Tap guard sinks onPress={follow} style={s.button} aria-label={title}>
          <Img src={bottomBtnIcon} height={24} style={s.clear} />
        </Tap>
      )}
    </View>
  );
}

const s = sheet({
  card: { maxWidth: '100%', paddingHorizontal: 14, paddingVertical: 10, gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1 },
  content: { lineHeight: 16 },
  button: { alignSelf: 'flex-start', marginTop: 'auto' },
  clear: { backgroundColor: 'transparent' },
});
