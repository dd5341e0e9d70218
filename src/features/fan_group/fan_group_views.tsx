/*
 * Draws the host's fan group in two places of a room: a follow button on the host's card, and a
 * strip in the top bar with the first members' faces. The look of the room type decides where the
 * button goes, so it stands in one of the two places at most. Both places take their state and
 * actions from the room's follows controller and share one pill, which follows the host at first
 * and opens the fan group once the user is a member.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { lookOf } from '#/components/kind_looks';
import { trackFanGroup } from '#/control/track/track_fan_group';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import type { UserInfo } from '#/model/user';

/**
 * The keys are the looks that the pill accepts, so another look for it needs its ground here.
 */
const GROUNDS = { white: [colors.card, colors.white], pink: gradients.accent } as const;

/** On the host's card. */
function FollowsBtn({ room }: RoomViewProps) {
  useRedraw(room);
  const { followButton: look } = lookOf(room.roomInfo.roomType);
  // The comparison also narrows the type of the look, without which the pill below wouldn't accept
  // it.
  const isHere = look === 'white' || look === 'pink';
  const isKnown = room.follows.isMember !== undefined;
  // Membership is undefined until the user has joined the room, so an offer is tracked only when
  // it is known that the user doesn't follow. The effect depends on isKnown and not on isMember,
  // so unfollowing later doesn't track another offer.
  useEffect(() => {
    if (isHere && isKnown && !room.follows.isMember) trackFanGroup.offered();
  }, [isHere, isKnown, room]);
  return isHere && <FollowPill room={room} look={look} />;
}

/** Follows the host. For followers and the host it opens the fan group. */
function FollowPill({ room, look }: RoomViewProps & { look: keyof typeof GROUNDS }) {
  // The strip redraws with the member list and not with the room, so the pill listens to the room
  // itself to notice a change of membership.
  useRedraw(room);
  const { follows } = room;
  const { isMember } = follows;
  const color = look === 'pink' ? colors.white : colors.accent;
  // While membership is unknown the pill is disabled and transparent but keeps its place, so its
  // neighbours don't move when it appears.
  return (
    <Tap
      sinks
      guard
      role="button"
      hitSlop={8}
      disabled={isMember === undefined}
      onPress={isMember ? follows.handleJumpToFollowsList : follows.handleAddFollows}
    >
      <Gradient
        colors={GROUNDS[look]}
        style={[s.button, look === 'pink' && s.wider, isMember === undefined && s.unknown]}
      >
        <ActWords act={follows.change} color={color}>
          <Txt size={10} weight={600} color={color}>
            {isMember ? '粉丝团' : '关注'}
          </Txt>
        </ActWords>
      </Gradient>
    </Tap>
  );
}

/** The first members of the host's fan group, and how many there are, or the way in. */
function FollowsUserWrapWidget({ room }: RoomViewProps) {
  const { isShown, memberList, handleJumpToFollowsList } = room.follows;
  useRedraw(memberList);
  const hasButton = lookOf(room.roomInfo.roomType).followButton === 'amongFans';
  // With the button the strip is drawn at once, even without faces. Without it there is nothing to
  // show until the list is known.
  if (!isShown || (!hasButton && !memberList.isKnown)) return null;
  const open = { guard: true, role: 'button', hitSlop: 6, onPress: handleJumpToFollowsList } as const;
  const faces = <Faces people={memberList.rows.slice(0, 3)} step={hasButton ? 12 : 18} />;
  if (hasButton)
    return (
      <View style={s.strip}>
        <Tap {...open} aria-label="粉丝团">
          {faces}
        </Tap>
        <FollowPill room={room} look="white" />
      </View>
    );
  return (
    <Tap {...open} style={s.strip}>
      {faces}
      <Txt size={10} weight={500} color={colors.white}>
        粉丝团 {memberList.total > 999 ? '999+' : memberList.total}人
      </Txt>
    </Tap>
  );
}

/**
 * Faces are 24 wide and each starts one step after the one before: three at step 18 need 24 - 18 +
 * 54 = 60. Reversing the drawn order puts the first member on top where they overlap, while its
 * position still comes from its own index.
 */
const Faces = ({ people, step }: { people: readonly UserInfo[]; step: number }) =>
  people.length > 0 && (
    <View style={[s.faces, scaled({ width: 24 - step + step * people.length })]}>
      {people
        .map(({ id, portrait }, i) => (
          <View key={id} style={[s.face, scaled({ left: step * i })]}>
            <Img src={portrait} width={24} height={24} radius={12} placeholder="images/avatar_default.png" />
          </View>
        ))
        .reverse()}
    </View>
  );

export const fanGroupViews = { hostCard: FollowsBtn, topBar: FollowsUserWrapWidget } satisfies FeatureViews;

const s = sheet({
  button: { height: 22, minWidth: 40, paddingHorizontal: 8, borderRadius: 11, justifyContent: 'center' },
  wider: { minWidth: 46 },
  unknown: { opacity: 0 },
  strip: {
    height: 30,
    paddingLeft: 5,
    paddingRight: 9,
    borderRadius: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.shade,
  },
  faces: { height: 24 },
  face: { position: 'absolute', top: 0 },
});
