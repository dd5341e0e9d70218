/*
 * Lines up the people of a chat room in one row, behind a count that opens the list of listeners.
 * The groups come ready from `strip.people`, and this code puts dividers between them and a button
 * for sharing the room at the end. A press on a person opens the user's card. Whoever has a seat
 * gets signs for sound, microphone and stickers on top of the face, and watches that seat
 * separately, so a change there needn't redraw the whole row.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, Easing, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { RoomOnLiveItemController } from '#/features/room/people/on_live_item';
import { showShareSheet } from '#/features/share/share_sheet';
import { ExpressionSvgaAnimationWidget } from '#/features/stickers/sticker_views';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { UserInfo } from '#/model/user';
import type { ChatViewProps } from './in_karaoke';
import { handleInviteOnlineUser } from './listeners';

/** Everybody in the room: the singer, the others on the mic, and the listeners. */
export function OnlineUserWidget({ chat }: ChatViewProps) {
  const { room, slots, strip } = chat;
  useRedraw(slots);
  useRedraw(strip);
  useRedraw(room.onLiveUsersController);
  useRedraw(room.onlineUsersController);
  const { singOnlineUsers: singers, onLiveAndSlotUsers: speakers, shownOnlineUsers: listeners } = strip.people;
  // One singer, four speakers and 30 listeners make 35. The groups mustn't overlap, or somebody
  // would be drawn and counted twice. Above 99 the button shows 99+, while its label still says
  // the exact number.
  const count = singers.length + speakers.length + listeners.length;
  const cells = (users: readonly UserInfo[]) => users.map((user) => <Person key={user.id} chat={chat} user={user} />);
  return (
    <View style={s.strip}>
      <Tap
        role="button"
        aria-label={`房间里有${count}人`}
        onPress={() => void handleInviteOnlineUser(chat)}
        style={s.count}
      >
        <Txt size={14} weight={600} color={colors.white}>
          {count > 99 ? '99+' : count}
        </Txt>
      </Tap>
      <Line />
      <Strip contentContainerStyle={s.people}>
        {cells(singers)}
        {singers.length > 0 && <Line />}
        {cells(speakers)}
        {speakers.length > 0 && listeners.length > 0 && <Line />}
        {cells(listeners)}
        <Tap
          role="button"
          aria-label="邀请好友"
          onPress={() => void showShareSheet({ type: 'room', room: room.roomInfo })}
          style={s.cell}
        >
          <Img src="images/chat_room_invite.png" width={FACE} height={FACE} style={s.clear} />
        </Tap>
      </Strip>
    </View>
  );
}

/**
 * The divider. One follows the singers even if nobody comes after them; the one between speakers
 * and listeners needs people on both sides.
 */
const Line = () => <View style={s.line} />;

interface PersonProps extends ChatViewProps {
  user: UserInfo;
}

function Person({ chat, user }: PersonProps) {
  const { room } = chat;
  // Looked up on each redraw, so a person changes between the plain face and the one with signs on
  // taking or leaving a seat.
  const seat = room.getOnLiveItemControllerByUserId(user.id);
  const open = () => showUserModal(user, room.roomInfo, { fromPage: 'chat_room' });
  return (
    <Tap role="button" aria-label={user.nick} onPress={open} style={s.cell}>
      {seat ? <OnMic chat={chat} user={user} seat={seat} /> : <Face user={user} />}
    </Tap>
  );
}

/**
 * A radius of half the side, 40 / 2 = 20, makes the picture round.
 */
const Face = ({ user }: { user: UserInfo }) => (
  <Img src={user.portrait} width={FACE} height={FACE} radius={FACE / 2} placeholder="images/avatar_default.png" />
);

function OnMic({ chat, user, seat }: PersonProps & { seat: RoomOnLiveItemController }) {
  useRedraw(seat);
  // A seat may be without a user. Both values are then undefined, which counts as no sound and not
  // muted.
  const { hasSound, muted } = seat.onLiveUser ?? {};
  // Singing outranks the microphone signs: the singer has the turning face and the notes, the
  // others either the label for a closed microphone or the sign for an open one.
  const sings = user.id === chat.strip.singUid;
  return (
    <>
      {hasSound && <Svga src="images/sound_wave.svga" style={s.wave} />}
      {sings ? (
        <RotationWidget>
          <Face user={user} />
        </RotationWidget>
      ) : (
        <Face user={user} />
      )}
      {sings && <Singing />}
      {!sings && muted && (
        <View style={s.muted}>
          <Txt size={10} color={colors.white}>
            闭麦
          </Txt>
        </View>
      )}
      {!sings && !muted && <Img src="images/chat_mic.png" width={14} height={14} style={s.mic} />}
      <View style={s.sticker}>
        <ExpressionSvgaAnimationWidget room={chat.room} seat={seat} />
      </View>
    </>
  );
}

const Singing = () => (
  <>
    <Img src="images/chat_room_singing.png" width={40} height={14} style={s.singing} />
    <Svga src="images/chat_music.svga" style={s.notes} />
  </>
);

/** Turns like a record, once in ten seconds. */
function RotationWidget({ children }: { children: ReactNode }) {
  // In a ref, so that a redraw of the seat doesn't throw the face back to the start of its turn.
  const turn = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    // Linear, as any easing would make the face slow down once per turn. After 5 s the value is
    // 0.5, which is 180 degrees.
    const once = { toValue: 1, duration: 10_000, easing: Easing.linear, useNativeDriver: nativeDriver };
    const loop = Animated.loop(Animated.timing(turn, once));
    loop.start();
    // A loop has no end of its own, so it is stopped when the face goes or the person no longer
    // sings.
    return () => loop.stop();
  }, [turn]);
  // 360 degrees look the same as 0, so the jump back at the start of each turn can't be seen.
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return <Animated.View style={{ transform: [{ rotate }] }}>{children}</Animated.View>;
}

/** In design units. */
const FACE = 40;
/**
 * The wave and the sticker are centred by hand over a cell of 52 by 60: the wave, 60 wide, at (52
 * - 60) / 2 = -4, and the sticker, 86 by 84, at (52 - 86) / 2 = -17 and (60 - 84) / 2 = -12.
 * Scaling keeps the centre, so at 0.65 the sticker stays in the middle, about 56 by 55. Another
 * size of cell needs new offsets. Where `pointerEvents` is 'none', a tap goes through to the
 * person underneath.
 */
const s = sheet({
  strip: { height: 60, marginTop: 8, paddingLeft: 10, flexDirection: 'row', alignItems: 'center', gap: 6 },
  count: {
    minWidth: 34,
    height: 34,
    paddingHorizontal: 6,
    borderRadius: 17,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  line: { width: 1.5, height: 16, borderRadius: 1, backgroundColor: colors.glass },
  people: { alignItems: 'center', paddingLeft: 4, paddingRight: 10 },
  cell: { width: 52, height: 60, alignItems: 'center', justifyContent: 'center' },
  /** As high as the strip, which cuts off whatever is higher. */
  wave: { position: 'absolute', left: -4, top: 0, width: 60, height: 60, pointerEvents: 'none' },
  muted: {
    position: 'absolute',
    right: 2,
    bottom: 8,
    height: 14,
    paddingHorizontal: 4,
    borderRadius: 7,
    justifyContent: 'center',
    backgroundColor: colors.dusk,
  },
  mic: { position: 'absolute', right: 4, bottom: 8, backgroundColor: 'transparent' },
  singing: { position: 'absolute', left: 6, bottom: 6, backgroundColor: 'transparent' },
  notes: { position: 'absolute', left: -4, top: -6, width: 36, height: 36, pointerEvents: 'none' },
  /** Made for the picture of a seat, it is smaller over a face. */
  sticker: {
    position: 'absolute',
    left: -17,
    top: -12,
    width: 86,
    height: 84,
    transform: [{ scale: 0.65 }],
    pointerEvents: 'none',
  },
  clear: { backgroundColor: 'transparent' },
});
