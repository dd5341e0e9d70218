import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { lookOf } from '#/components/kind_looks';
import { isLive } from '#/components/presence';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomInfo } from '#/model/room';
import type { UserDataPageState } from './user_data_state';

/** Leads into the room where he is live. */
export function LiveButton({ page }: { page: UserDataPageState }) {
  const { userInfo } = page;
  if (!isLive(userInfo) || userInfo.isHidingNoble || isProfitHidden()) return null;
  const roomType = userInfo.liveinfo?.roomType ?? '';
  const [doing = '交友中', invitation = '去围观'] = WORDS[roomType] ?? [];
  const look = lookOf(roomType).onlive ?? lookOf('SEVENROOM').onlive;
  return (
    <Tap sinks guard role="button" onPress={() => void enter(page)}>
      <Gradient colors={look?.colors ?? []} style={s.pill}>
        <Svga src={look?.svga ?? ''} style={s.icon} />
        <Txt size={14} weight={600} color={colors.white}>
          {doing}
        </Txt>
        <View style={s.end}>
          <Txt size={14} color="rgba(255, 255, 255, 0.85)">
            {invitation}
          </Txt>
          <Icon name="caret-right-bold" size={11} color="rgba(255, 255, 255, 0.85)" />
        </View>
      </Gradient>
    </Tap>
  );
}

/** What he does in a room of this kind, and what the user could do there. */
const WORDS: Record<string, readonly [doing: string, invitation?: string] | undefined> = {
  LIVE: ['相亲中'],
  PRIVATE: ['专属相亲中', '去相亲'],
  PRIVATEVOICE: ['专属语音中', '去相亲'],
  VOICE: ['语音交友中'],
  ROOMCHAT: ['闲聊K歌中'],
};

async function enter(page: UserDataPageState) {
  const { roomId, liveId, roomType } = page.userInfo.liveinfo ?? {};
  const room = new RoomInfo({ roomId, liveId, roomType });
  if (!(await jumpToRoom(room, 'user_data', { actionToken: page.actionToken }))) void page.locate();
  maidianApi.upload('homepage_click_live_status', 'click');
}

const s = sheet({
  pill: {
    height: 40,
    borderRadius: 20,
    paddingLeft: 10,
    paddingRight: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
  },
  icon: { width: 24, height: 24 },
  end: { flexDirection: 'row', alignItems: 'center', gap: 3, marginLeft: 14 },
});
