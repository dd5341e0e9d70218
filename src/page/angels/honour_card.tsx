import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { shorten } from '#/base/characters';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { LiveRoomAngelController } from '#/features/angels/angels_feature';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { AngelRoomRankListModel } from '#/model/angel_rank';
import { getFormatStrForIntNum } from '#/utils/amount_text';
import { levelName } from './level_name';
import { showAngelRanks } from './ranks';

interface HonourCardProps extends RoomViewProps {
  angels: LiveRoomAngelController;
  leader: AngelRoomRankListModel;
}

/** The diamonds that the leading guest still lacks for the next level, or the guests who have reached the highest one. */
export function HonourCard({ room, angels, leader }: HonourCardProps) {
  useEffect(() => maidianApi.upload('angel_v2_5', 'click'), []);
  const { ground, ink } = LOOKS[Math.min(leader.currentLevel, 2)] ?? LOOKS[0];
  const best = leader.isBest ? angels.angelRankList.filter((entry) => entry.isBest) : [];
  const shown = best.length > 1 ? best.slice(0, MOST) : [leader];
  return (
    <View style={[s.card, room.role === 'audience' && s.besideRooms]}>
      <Img src={`images/angel_room_rank_list_btn_${ground}.png`} fit="fill" style={s.ground} />
      <View style={s.words}>
        <Txt size={10} weight={500} color={ink} lines={1}>
          {leader.isBest ? `成功解锁${levelName(leader.currentLevel)}` : <Lack entry={leader} />}
        </Txt>
        {leader.receivedDiamond > 0 && (
          <View style={s.people}>
            {shown.map(({ uid, portrait }) => (
              <Img key={uid} src={portrait} width={16} height={16} radius={8} placeholder="images/avatar_default.png" />
            ))}
            {shown.length === 1 && (
              <Txt size={10} color={ink} lines={1} style={s.nick}>
                {shorten(leader.nick, 5)}
              </Txt>
            )}
          </View>
        )}
      </View>
      <Tap sinks guard role="button" hitSlop={10} onPress={() => showAngelRanks(room)} style={s.button}>
        <Txt size={10} weight={500} color={colors.ink}>
          查看榜单
        </Txt>
      </Tap>
    </View>
  );
}

const Lack = ({ entry: { nextLevel, nextLevelScore } }: { entry: AngelRoomRankListModel }) => (
  <Txt>
    距离{levelName(nextLevel)}还差<Txt color={colors.accent}>{getFormatStrForIntNum(nextLevelScore)}</Txt>钻石
  </Txt>
);

/** Portraits that fit beside each other. */
const MOST = 6;
const LOOKS = [
  { ground: 'normal_bg', ink: colors.muted },
  { ground: 'one_bg', ink: colors.bronze },
  { ground: 'bg', ink: colors.white },
] as const;

const s = sheet({
  card: {
    height: 44,
    paddingLeft: 10,
    paddingRight: 8,
    borderRadius: 12,
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  /** Leaves room for the button to other rooms. */
  besideRooms: { marginRight: 22 },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  words: { flex: 1, gap: 3 },
  people: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  nick: { flexShrink: 1 },
  button: {
    height: 22,
    paddingHorizontal: 8,
    borderRadius: 11,
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
});
