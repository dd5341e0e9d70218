import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { PublicScreenRankModel } from '#/model/live_room_config';
import type { UserInfo } from '#/model/user';
import { getFormatStrForIntNum } from '#/utils/amount_text';
import { maxLength } from '#/utils/common_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The user wants to choose a song: the room's page opens the list. */
    request_songs: undefined;
  }
}

const OPENS_SONGS = 0;

/** Who sings, and who sings next. `price` in diamonds, for those who don't want to wait, and what they may do for it. */
export function PublicScreenRank(props: { rank: PublicScreenRankModel; price?: number; mode?: string }) {
  const { rank, price, mode = '' } = props;
  const [singer, next] = rank.rankList ?? [];
  const choose = () => {
    if (rank.rankJumpType === OPENS_SONGS) emiter.emit('request_songs');
    maidianApi.upload('song_diangeqianwang', 'click');
  };
  return (
    <Tap guard onPress={choose} style={s.card}>
      <View style={s.band}>
        <Img src="images/public_screen_rank_hot.png" width={16} height={16} />
        <Txt size={14} weight={600} color={colors.white} style={s.title}>
          麦序
        </Txt>
        <Img src="images/mine_right_arrow.png" width={14} height={14} />
      </View>
      <View style={[s.band, s.singers]}>
        <Singer user={singer} tag="room_seven_singing" />
        <Singer user={next} tag="room_seven_wait_sing" />
      </View>
      <View style={[s.band, s.foot]}>
        <Txt size={12} color={colors.pale}>
          插队价格：{getFormatStrForIntNum(price)}钻
        </Txt>
        <Txt size={12} color={colors.pale}>
          插队模式：{mode}
        </Txt>
      </View>
    </Tap>
  );
}

function Singer({ user, tag }: { user?: UserInfo; tag: string }) {
  const isThere = !!user?.id;
  return (
    <View style={s.singer}>
      <Img src={isThere ? user.portrait : 'images/public_rank_empty.png'} width={36} height={36} radius={18} />
      <View style={s.name}>
        <Txt size={12} color={colors.white}>
          {isThere ? maxLength(user.nick, 3) : '暂无歌手'}
        </Txt>
        <Img src={`images/${tag}.png`} width={44} height={14} />
      </View>
    </View>
  );
}

const s = sheet({
  card: {
    width: 240,
    height: 130,
    marginBottom: 5,
    borderRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.shade,
  },
  band: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12, height: 34, gap: 6 },
  title: { flex: 1 },
  singers: { height: 62, justifyContent: 'space-between', backgroundColor: colors.glass },
  singer: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { gap: 4 },
  foot: { justifyContent: 'space-between' },
});
