import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { RoomViewProps } from '#/features/room/feature_views';
import { Cover } from './cover';
import { Turning } from './turning';

/** Announces what a user has won. */
export function AuctionRewardWidget({ room: { auctionShows: shows } }: RoomViewProps) {
  useRedraw(shows);
  if (!shows?.reward) return null;
  const { user, name, icon } = shows.reward;
  return (
    <Cover>
      <View role="alert" style={s.box}>
        <Turning src="images/auction_reward_bg.png" size={340} />
        <Img src="images/auction_reward_text.png" width={240} height={72} style={s.title} />
        <Img src={icon} width={130} height={130} radius={20} fit="contain" style={s.clear} />
        <View style={s.winner}>
          <Img src={user.portrait} width={26} height={26} placeholder="images/avatar_default.png" style={s.portrait} />
          <Txt size={14} weight={500} color={colors.white} lines={1} style={s.words}>
            {` ${user.nick ?? ''}`}
          </Txt>
          <Txt size={14} weight={500} color={colors.white} style={s.verb}>
            {' 获得 '}
          </Txt>
          <Txt size={14} weight={700} color={colors.gold} lines={1} style={s.words}>
            {name}
          </Txt>
        </View>
      </View>
    </Cover>
  );
}

const s = sheet({
  box: { width: 375, height: 340, alignItems: 'center', justifyContent: 'center' },
  title: { position: 'absolute', top: 0 },
  clear: { backgroundColor: 'transparent' },
  winner: {
    position: 'absolute',
    bottom: 16,
    maxWidth: 320,
    height: 38,
    paddingHorizontal: 8,
    borderRadius: 19,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.shade,
  },
  portrait: { borderRadius: 12, borderWidth: 1, borderColor: colors.white },
  words: { flexShrink: 1 },
  verb: { flexShrink: 0 },
});
