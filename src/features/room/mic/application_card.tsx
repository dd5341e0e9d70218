/*
 * Shows the host of a room the applicant whose turn it is, on a card that slides in and out.
 * `HostApplications` supplies `letIn`, which finds the applicant's request and has it accepted.
 * `ApplicationAnimationWidget` creates the `Applications` model, which decides who is shown and
 * for how long, and moves the card as `isOut` changes. On the card, closing calls `pullBack` and
 * leaves the application standing, while the other button runs the model's `accept`.
 */
import { useEffect, useRef } from 'react';
import { Animated, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { lookOf } from '#/components/kind_looks';
import type { UserInfo } from '#/model/user';
import { maxLength } from '#/utils/common_util';
import { getAge, getProvince } from '#/utils/user_texts';
import type { FeatureViews } from '../feature_views';
import type { MicApplicants } from '../people/applicants';
import type { RoomController } from '../room_controller';
import { Applications, SLIDE } from './applications';
import type { LiveRoomOnLiveWidgetSize } from './mic_chip';

interface ApplicationProps {
  applicants: MicApplicants;
  letIn: Applications['letIn'];
  size?: LiveRoomOnLiveWidgetSize;
}

/** Up to the button for the mic. */
const WIDTH = 299;

/**
 * For users who don't own the room this gives false, which draws nothing, so no `Applications` is
 * created for them.
 */
export const applicationViews = {
  applications: ({ room }) => room.isOwner && <HostApplications room={room} />,
} satisfies FeatureViews;

/** Shows the host who applies for the mic. */
function HostApplications({ room }: { room: RoomController }) {
  const { requestJoinLiveUsersController: applicants, hostTasks, roomInfo } = room;
  useRedraw(hostTasks);
  // True even if the request is gone by now, so that the card closes for an applicant who has
  // withdrawn. The request is looked up at the tap, as it may have changed since the card came
  // out.
  const letIn = async ({ id }: UserInfo) => {
    const request = applicants.checkUserHasRequestToJoinLive(id);
    if (request) await applicants.acceptance.run(request);
    return true;
  };
  return (
    <View style={hostTasks.done?.text ? s.aboveTask : undefined}>
      <ApplicationAnimationWidget applicants={applicants} letIn={letIn} size={lookOf(roomInfo.roomType).micSize} />
    </View>
  );
}

/** A card with the applicant slides in from the right edge of the room. */
export function ApplicationAnimationWidget({ applicants, letIn, size = 'normal' }: ApplicationProps) {
  const card = useModel(() => new Applications(applicants, letIn));
  // `user` below is looked up in `applicants.users`, so a change there has to redraw the card too.
  useRedraw(applicants);
  const place = useRef(new Animated.Value(0)).current;
  // Takes `SLIDE`, the same 400 ms that `Applications` waits before it puts the next applicant on
  // the card. A longer slide would change the name while the card is still in sight.
  useEffect(() => glide(place, { to: card.isOut ? 1 : 0, ms: SLIDE }), [place, card.isOut]);
  // Must stay below the hooks, which React needs in the same order at each drawing. `currentUser`
  // is still set while the card slides out, so it doesn't vanish halfway.
  if (!card.currentUser) return null;
  const { id } = card.currentUser;
  const user = applicants.users.find((other) => other.id === id) ?? card.currentUser; // it may have a fuller record by now
  // At 0 the card is moved right by the full `WIDTH`, beyond the edge where the window clips it;
  // at 1 it is in its place. Halfway it is half that distance out and half transparent.
  const translateX = place.interpolate({ inputRange: [0, 1], outputRange: [w(WIDTH), 0] });
  // The key is the applicant's id, so the next applicant gets a new card and takes over no view
  // state from the last one.
  return (
    <View style={[s.window, size === 'small' && s.smallWindow]}>
      <Animated.View style={{ opacity: place, transform: [{ translateX }] }}>
        <ApplicationBtnWidget key={id} user={user} size={size} accept={card.accept} onClose={() => card.pullBack()} />
      </Animated.View>
    </View>
  );
}

interface CardProps {
  user: UserInfo;
  size: LiveRoomOnLiveWidgetSize;
  /**
   * The act itself and not just a callback, because `ActWords` needs it as well as the button.
   */
  accept: Applications['accept'];
  onClose: () => void;
}

function ApplicationBtnWidget({ user, size, accept, onClose }: CardProps) {
  const isSmall = size === 'small';
  const { nick, portrait, location, age } = user;
  const diameter = isSmall ? 24 : 42;
  return (
    <View style={[s.card, isSmall && s.smallCard]}>
      <Tap aria-label="关闭" hitSlop={8} onPress={onClose}>
        <Img src="images/live_room_apply_close.png" width={isSmall ? 16 : 24} style={s.clear} />
      </Tap>
      <Img
        src={portrait}
        width={diameter}
        height={diameter}
        radius={diameter / 2}
        placeholder="images/avatar_default.png"
      />
      {isSmall ? (
        <Txt size={12} color={colors.white} lines={1} style={s.words}>
          {maxLength(nick, 4)}申请连麦
        </Txt>
      ) : (
        <View style={s.words}>
          <Txt size={14} weight={600} color={colors.white}>
            申请连麦
          </Txt>
          <Txt size={12} color={colors.pale} lines={1}>
            {[nick, getProvince(location), getAge(age)].join(' · ')}
          </Txt>
        </View>
      )}
      <Tap sinks role="button" onPress={() => accept.run()} style={[s.accept, isSmall && s.smallAccept]}>
        <ActWords act={accept}>
          <Txt size={12} weight={600} color={colors.white}>
            接受
          </Txt>
        </ActWords>
      </Tap>
    </View>
  );
}

/**
 * With `box-none` the window takes no touches itself. It is wider than its card, by 299 - 255 =
 * 44, and without this would block what lies under that strip.
 */
const s = sheet({
  window: { width: WIDTH, height: 60, alignItems: 'flex-end', overflow: 'hidden', pointerEvents: 'box-none' },
  /** Up to the button for songs, which is wider. */
  smallWindow: { width: 287, height: 30 },
  /** Above the note of a task that the host has completed. */
  aboveTask: { marginBottom: 36, pointerEvents: 'box-none' },
  card: {
    width: 255,
    height: 60,
    paddingHorizontal: 6,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    backgroundColor: colors.dusk,
  },
  smallCard: { width: 228, height: 30 },
  words: { flex: 1, gap: 2 },
  accept: {
    width: 48,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  smallAccept: { width: 44, height: 22, borderRadius: 11 },
  clear: { backgroundColor: 'transparent' },
});
