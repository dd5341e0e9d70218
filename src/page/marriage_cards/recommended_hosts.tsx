/*
 * Shows a live room's host as a tile that leads into the room or to the host's page, and offers a
 * button to more rooms. The tile and its tap handler share the host's `liveinfo`: a live state
 * decides both the badge and where a tap leads. When a room can't be entered, `open` clears that
 * field on the shared object, and the tile redraws itself to show it. Showing and entering are
 * reported with positions that count from 1.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { type RecommendLiveRoom, RoomInfo } from '#/model/room';
import { getAge, getProvince } from '#/utils/user_texts';

const LIVE = 1;

/** Enters the host's room, or opens the host's page if there is none. A room that can't be entered counts as none. */
async function open({ user, token }: RecommendLiveRoom, index: number) {
  // Kept in a local variable, since the report below still needs the `liveId` after
  // `user.liveinfo` has been cleared.
  const { liveinfo } = user;
  if (liveinfo?.state !== LIVE) return void jumpUtil.jumpToUserDataPage(user.id);
  const { roomId, liveId, roomType } = liveinfo;
  const hasEntered = await jumpToRoom(new RoomInfo({ roomId, liveId, roomType }), 'blank');
  // Changes the model in place. The badge goes at the next redraw, and the next tap opens the
  // host's page instead of trying the room again.
  if (!hasEntered) user.liveinfo = undefined;
  const about = { token, live_id: liveId, owner_uid: user.id };
  // The server's key ends with a blank.
  maidianApi.upload('blank_click_room', 'click', { 'position ': String(index + 1), ...about });
}

/**
 * Reports a tile as shown. A host without a room is sent with the text "null" for both ids,
 * because `String(undefined ?? null)` gives that. The first tile, index 0, is sent as position
 * "1".
 */
export function trackShownHost({ user: { liveinfo } }: RecommendLiveRoom, index: number) {
  const about = { live_id: String(liveinfo?.liveId ?? null), room_id: String(liveinfo?.roomId ?? null) };
  maidianApi.upload('guess_card_show', 'click', { 'position ': String(index + 1), label: '0', type: '2', ...about });
}

export function HostTile({ room, index }: { room: RecommendLiveRoom; index: number }) {
  // React can't see the change that `open` makes to the model. Setting a new object, which differs
  // from the last by identity, forces the redraw.
  const [, redraw] = useState({});
  const { nick, portrait, age, location } = room.user;
  return (
    <Tap
      sinks
      guard
      role="button"
      aria-label={nick}
      onPress={() => open(room, index).then(() => redraw({}))}
      style={[s.tile, index % 2 ? s.second : s.first]}
    >
      <Img src={portrait} width={170} height={170} placeholder="images/avatar_default.png" />
      <Gradient colors={gradients.shade} direction="down" style={s.below}>
        <Txt size={12} color={colors.white}>
          {getAge(age)} · {getProvince(location)}
        </Txt>
        <View style={s.line}>
          <Txt size={14} weight={600} color={colors.white} lines={1} style={s.nick}>
            {nick}
          </Txt>
          {room.user.liveinfo?.state === LIVE && (
            <View style={s.live}>
              <Svga src="images/live_white.svga" style={s.bars} />
              <Txt size={10} weight={500} color={colors.white}>
                相亲中
              </Txt>
            </View>
          )}
        </View>
      </Gradient>
    </Tap>
  );
}

export const MoreRooms = () => (
  <JhButton
    text="查看更多"
    onPressed={() => {
      // The button doesn't navigate itself; it emits an event and leaves the move to whoever
      // listens.
      maidianApi.upload('blank_click_more_room', 'click');
      emiter.emit('jump_to_live_dating');
    }}
    style={s.more}
  />
);

/**
 * The margins assume two tiles to a row: even indexes are the left ones with 12, odd ones the
 * right with 5.5. A row thus takes 12 + 170 + 5.5 + 170 = 357.5.
 */
const s = sheet({
  first: { marginLeft: 12 },
  second: { marginLeft: 5.5 },
  tile: { width: 170, height: 170, marginBottom: 11, borderRadius: 16, overflow: 'hidden' },
  below: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: 30,
    paddingHorizontal: 10,
    paddingBottom: 9,
    gap: 3,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 6 },
  nick: { flexShrink: 1 },
  live: {
    height: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 6,
    borderRadius: 9,
    backgroundColor: colors.accent,
  },
  bars: { width: 10, height: 10 },
  more: { marginHorizontal: 28, marginTop: 14, marginBottom: 40 },
});
