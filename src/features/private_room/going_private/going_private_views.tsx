/*
 * Two views over the live room's controllers, exported together for the room page to place. One
 * offers a timed reward, and tapping it takes the reward; the other is a strip with a running
 * request for a private room and its countdown. Both subscribe to their controller, then draw
 * nothing while it has nothing to show. They keep no state: closing the strip or taking the reward
 * goes through the controller, whose next update redraws them.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { dealWithImage } from '#/base/picture_address';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { belowSeats } from '#/features/room/below_seats';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** The reward that the host can earn by going to a private room now. */
function ConvertReward({ room }: RoomViewProps) {
  const reward = room.convertRewardController;
  // Stays above the early return, because React needs the same hooks in the same order on every
  // render. It also lets a hidden reward appear later.
  useRedraw(reward);
  if (!reward.isShown) return null;
  return (
    <Tap sinks guard role="button" aria-label="去专属房间" hitSlop={4} onPress={() => void reward.take()}>
      <Gradient colors={gradients.festive} style={s.reward}>
        <Img src="images/live_room_red_bag.png" width={30} height={30} style={s.clear} />
        <View>
          <Txt size={12} weight={600} color={colors.gold}>{`限时专属房间${reward.reward}元红包`}</Txt>
          <Txt size={12} color={colors.white} style={s.digits}>{`即将消失(${reward.remainTime}s)`}</Txt>
        </View>
        <View style={s.go}>
          <Txt size={12} weight={600} color={colors.bronze}>
            去专属
          </Txt>
        </View>
      </Gradient>
    </Tap>
  );
}

/** Tells the room that a viewer asks for a private room. */
function MeetBottomView({ room }: RoomViewProps) {
  const conversion = room.convertPrivateController;
  useRedraw(conversion);
  const { request, isStripShown } = conversion;
  // The strip can be hidden while a request still runs, so both are checked. Past this line
  // `request` is known to exist.
  if (!request || !isStripShown) return null;
  const { sendUser, targetUser, secondsLeft } = request;
  // The host is recognised by id before gender is looked at, so a female host is still 房主. Among
  // the others, any gender but female gives 男嘉宾.
  const titleOf = ({ id, gender }: UserInfo) => {
    if (id === room.roomInfo.creatorId) return '房主';
    return gender === Gender.female ? '女嘉宾' : '男嘉宾';
  };
  // With a `targetUser` the strip shows two faces and names both users; without one it has no
  // faces and names only the sender.
  return (
    <View style={s.strip}>
      <Tap role="button" aria-label="关闭" hitSlop={10} onPress={() => conversion.drop()}>
        <Img src="images/live_room_apply_close.png" width={20} height={20} style={s.clear} />
      </Tap>
      {targetUser && (
        <View style={s.faces}>
          {[sendUser, targetUser].map(({ id, portrait }, i) => (
            <Img
              key={id}
              src={dealWithImage(portrait, { width: 28 })}
              width={28}
              height={28}
              radius={14}
              style={[s.face, i > 0 && s.second]}
            />
          ))}
        </View>
      )}
      <Txt size={12} color={colors.pale} lines={2} style={s.words}>
        {titleOf(sendUser)}
        <Name>{sendUser.nick}</Name>
        {targetUser ? (
          <>
            {` 申请和 ${titleOf(targetUser)}`}
            <Name>{targetUser.nick}</Name>去专属私密房间约会
          </>
        ) : (
          ' 正在申请去专属私密房间约会。'
        )}
      </Txt>
      <View style={s.badge}>
        <Txt size={12} weight={600} color={colors.white} style={s.digits}>{`${secondsLeft}s`}</Txt>
      </View>
    </View>
  );
}

/**
 * Sits inside the sentence's own text, so a long nickname wraps with the words and counts towards
 * their two lines.
 */
const Name = ({ children }: { children: string }) => (
  <Txt size={12} weight={600} color={colors.white}>
    {children}
  </Txt>
);

/**
 * `satisfies` checks the keys and props against `FeatureViews` but keeps the exact type of each
 * view. Only the reward is wrapped by `belowSeats`.
 */
export const goingPrivateViews = {
  privateReward: belowSeats(ConvertReward),
  privateStrip: MeetBottomView,
} satisfies FeatureViews;

/**
 * Radii are half the heights (42 and 21, 28 and 14, 34 and 17), which gives round ends and a round
 * badge; change them together. `second` pulls the second face 8 over the first, so the pair is 28
 * + 28 - 8 = 48 wide. `words` takes the spare width, which keeps the badge at the end. `digits`
 * gives figures equal width, so a countdown doesn't shift the text.
 */
const s = sheet({
  reward: {
    height: 42,
    marginTop: 2,
    paddingLeft: 8,
    paddingRight: 6,
    borderRadius: 21,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  go: {
    height: 28,
    marginLeft: 4,
    paddingHorizontal: 10,
    borderRadius: 14,
    justifyContent: 'center',
    backgroundColor: colors.gold,
  },
  strip: {
    width: 375,
    minHeight: 48,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    backgroundColor: colors.dusk,
  },
  faces: { flexDirection: 'row' },
  face: { borderWidth: 1, borderColor: colors.white },
  second: { marginLeft: -8 },
  words: { flex: 1 },
  badge: {
    width: 34,
    height: 34,
    borderRadius: 17,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  digits: { fontVariant: ['tabular-nums'] },
  clear: { backgroundColor: 'transparent' },
});
