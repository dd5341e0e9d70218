/*
 * Draws the gift wall and the guards of a profile from what ProfileHonours has gathered, and
 * fetches nothing itself. Both sections lead to a page of their own. The wall also shows shelves
 * of pictures, or an invitation to give when there are no gifts. Only openGiftWall looks beyond
 * its arguments, for the room that was joined last.
 */
import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { RoomAgent } from '#/features/room/room_agent';
import type { UserInfo } from '#/model/user';
import type { GiftRankUser } from '#/model/user_base';
import type { ProfileHonours } from './profile_honours';
import { Section } from './section';

/**
 * Six pictures of 49 with five gaps of 9 take 339 of the 375 units across. The shelf doesn't wrap,
 * so a seventh would bring it to 397 and past the edge of the screen.
 */
const MOST = 6;

/**
 * gifts has three states: undefined leaves the bare heading, an empty list brings the invitation,
 * and a filled one the shelves. Hence the comparison with 0 below; a plain test for falsy would
 * claim that there are no gifts before the answer is in. Medals appear only beside gifts: two
 * medals without a gift still give the invitation.
 */
export function GiftWall({ user, honours: { gifts, medals } }: { user: UserInfo; honours: ProfileHonours }) {
  return (
    <Section title="礼物墙" more="查看更多" onPress={() => openGiftWall(user)}>
      {!!gifts?.length && (
        <>
          {medals.length > 0 && <Pictures title="已获得勋章" pictures={medals} />}
          <Pictures title="已获得礼物" pictures={gifts} />
        </>
      )}
      {gifts?.length === 0 && (
        <View style={s.none}>
          <View style={s.disc}>
            <Icon name="gift-fill" size={26} color={colors.accentSoft} />
          </View>
          <View style={s.lines}>
            <Txt size={14} color={colors.muted}>
              TA还没有收到礼物哦～
            </Txt>
            <Txt size={14} weight={500} color={colors.accent}>
              送礼物给TA
            </Txt>
          </View>
        </View>
      )}
    </Section>
  );
}

/**
 * Keeps the front of the list, so the caller's order decides what is seen; of the gifts, those are
 * the latest.
 */
const Pictures = ({ title, pictures }: { title: string; pictures: readonly string[] }) => (
  <View style={s.shelf}>
    <Txt size={12} color={colors.faint}>
      {title}
    </Txt>
    <View style={s.pictures}>
      {pictures.slice(0, MOST).map((src, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a user can have the same gift twice
        <View key={i} style={s.picture}>
          <Img src={src} width={32} height={32} fit="contain" style={s.clear} />
        </View>
      ))}
    </View>
  </View>
);

/** Names the room that the user is in, so that gifts can be given there. */
function openGiftWall({ id }: UserInfo) {
  // Looked up at the tap, not while drawing, so it is the room of that moment. Without one, the
  // spread adds nothing and the page gets only guest_id. An owner that is 0 or missing gives way
  // to creatorId, and that to 0.
  const room = RoomAgent.getLatestJoinRoom()?.roomInfo;
  void nav.push('/giftWall', {
    guest_id: id,
    ...(room && {
      live_id: room.liveId ?? '',
      room_id: room.roomId ?? '',
      anchor_id: room.owner || room.creatorId || 0,
    }),
  });
}

/** The three who gave the most, the first at the right. */
export const Guards = ({ user, guards }: { user: UserInfo; guards: readonly GiftRankUser[] }) => (
  <Section
    title="守护榜"
    more={
      <View style={s.guards}>
        {guards.slice(0, 3).map(({ portrait }, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the place on the list
          <View key={i} style={[s.guard, { right: w(18 * i) }]}>
            <Img src={portrait} width={26} height={26} radius={13} placeholder="images/avatar_default.png" />
          </View>
        ))}
      </View>
    }
    onPress={() => void nav.push('/guard_list', { user_info: user })}
  />
);

/**
 * A guard is 26 wide plus a padding of 1 on both sides, so 28, and each stands 18 further left
 * than the one before. Three take 2 × 18 + 28 = 64, the width of guards; a change of size, step or
 * number has to change that too. Neighbours overlap by 10, the later over the earlier.
 */
const s = sheet({
  none: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  disc: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  lines: { gap: 5 },
  shelf: { gap: 8 },
  pictures: { flexDirection: 'row', gap: 9 },
  picture: {
    width: 49,
    height: 49,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  clear: { backgroundColor: 'transparent' },
  guards: { width: 64, height: 28 },
  guard: { position: 'absolute', top: 0, padding: 1, borderRadius: 16, backgroundColor: colors.card },
});
