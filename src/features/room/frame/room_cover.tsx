import { useState } from 'react';
import { View } from 'react-native';
import { useEvent } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Txt } from '#/base/views/txt';
import { WayBack } from '#/components/curtain';
import { isMe } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { HOME } from '../room_pages';

interface RoomCoverProps {
  roomInfo: RoomInfo;
  /** Why the user isn't in it. */
  failure?: string;
}

/** Among rooms to swipe through, stands for one that isn't entered yet, or could not be. */
export function RoomCover({ roomInfo, failure }: RoomCoverProps) {
  const { creator, creatorId } = roomInfo;
  return (
    <View style={s.page}>
      <Img src="images/background.png" style={s.page} />
      <Img src={creator?.portrait} blur={24} style={s.page} />
      <View style={[s.page, s.veil]}>
        {failure && (
          <Txt size={18} weight={600} color={colors.white} style={s.reason}>
            {failure}
          </Txt>
        )}
        <Img src={creator?.portrait} width={88} height={88} radius={44} placeholder="images/avatar_default.png" />
        <Txt size={18} weight={600} color={colors.white}>
          {creator?.nick}
        </Txt>
      </View>
      {failure && (
        <Layer left={0} right={0} bottom={70}>
          <View style={s.back}>
            <WayBack guard onPress={goHome} />
          </View>
        </Layer>
      )}
      {!failure && !isMe(creatorId) && <Hints />}
    </View>
  );
}

function goHome() {
  nav.popUntil(HOME);
  emiter.emit('live_dating.refresh_data');
}

/** At the edge that comes into sight first while the user swipes. They disappear once the room is in sight. */
function Hints() {
  const [shown, setShown] = useState({ top: true, bottom: true });
  useEvent('hide_top', () => setShown({ top: false, bottom: true }));
  useEvent('hide_bottom', () => setShown({ top: false, bottom: false }));
  useEvent('hide_all', () => setShown({ top: false, bottom: false }));
  return (
    <>
      {shown.top && (
        <View style={[s.hint, AT_TOP]}>
          <Icon name="caret-up-bold" size={18} color={colors.pale} />
          <Words text="上滑邂逅另一个TA" />
        </View>
      )}
      {shown.bottom && (
        <View style={[s.hint, AT_BOTTOM]}>
          <Words text="下拉邂逅另一个TA" />
          <Icon name="caret-down-bold" size={18} color={colors.pale} />
        </View>
      )}
    </>
  );
}

const Words = ({ text }: { text: string }) => (
  <View style={s.words}>
    <View style={s.line} />
    <Txt size={14} color={colors.pale}>
      {text}
    </Txt>
    <View style={s.line} />
  </View>
);

const s = sheet({
  page: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  veil: { alignItems: 'center', justifyContent: 'center', gap: 12, backgroundColor: colors.shade },
  reason: { marginHorizontal: 40, marginBottom: 28, textAlign: 'center' },
  back: { width: 200, alignSelf: 'center' },
  hint: { position: 'absolute', left: 0, right: 0, alignItems: 'center', gap: 6 },
  words: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  line: { width: 34, height: 1, backgroundColor: colors.dim },
});
const AT_TOP = { top: screen.top + w(14) };
const AT_BOTTOM = { bottom: screen.bottom + w(14) };
