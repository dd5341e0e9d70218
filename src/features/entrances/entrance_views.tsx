/*
 * Draws the two movies that greet a user entering a room: a banner placed below the seats and a
 * vehicle over the full area. Each widget listens to its own queue in `room.entrances`, plays the
 * entry in `now` once and calls `seen` at the end, which clears the entry and lets the queue load
 * the next. The banner also shifts down for gift banners, so it listens to these as well.
 */
import { type ReactNode, useLayoutEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { dealWithImage } from '#/base/picture_address';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { NobleTagWidget, UserLevelTagWidget } from '#/components/tag/user_tags';
import { heightBelowSeats } from '#/features/room/below_seats';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import type { UserInfo } from '#/model/user';

/** The banner of a user who enters the room: portrait, level, rank and name. */
function UserEnterRoomEffectWidget({ room }: RoomViewProps) {
  // The queue changes `now` in place, so `useRedraw` is what makes this widget notice a new entry.
  const { banners } = room.entrances;
  useRedraw(banners);
  const { now } = banners;
  if (!now) return null;
  // `||` rather than `??`, so an empty address also falls back to the default portrait.
  const avatar = dealWithImage(now.user.portrait, { width: 160 }) || 'images/avatar_default.png';
  return (
    <BesideGifts room={room}>
      <Svga
        key={now.user.id}
        src={now.movie}
        once
        onDone={banners.seen}
        replace={{ avatar, content: () => <Announcement user={now.user} /> }}
        style={StyleSheet.absoluteFill}
      />
    </BesideGifts>
  );
}

/** Moves down while gift banners or other things take the place below the seats. */
function BesideGifts({ room, children }: RoomViewProps & { children: ReactNode }) {
  const { banners } = room;
  // The offset below is computed from all of these, so a change in one that isn't listened to
  // would leave the banner at its old height.
  useRedraw(room);
  useRedraw(room.sayLove);
  useRedraw(banners.combos);
  useRedraw(banners.trays);
  // Rows to keep free for each kind of gift banner: 0 if none plays, 1 if one plays, 2 if it plays
  // in the lower place.
  const taken = [banners.combos, banners.trays].map(({ current, isBelow }) => (current ? (isBelow ? 2 : 1) : 0));
  // The larger claim counts, not the sum. With a combo in the upper place (1) and a tray in the
  // lower (2), the offset is 50 * 2 = 100 plus the height below the seats, scaled by `w`.
  const down = w(ROW * Math.max(...taken) + heightBelowSeats(room));
  // Starts at the present offset, so a new banner appears in place and glides only when the offset
  // changes later.
  const [translateY] = useState(() => new Animated.Value(down));
  useLayoutEffect(() => glide(translateY, { to: down, ms: 250 }), [down, translateY]);
  return <Animated.View style={[s.banner, { transform: [{ translateY }] }]}>{children}</Animated.View>;
}
/** The height of a gift banner. */
const ROW = 50;

/** The vehicle of a user who enters the room. */
function UserEnterRoomVehicleWidget({ room: { entrances } }: RoomViewProps) {
  const { vehicles } = entrances;
  useRedraw(vehicles);
  const { now } = vehicles;
  if (!now) return null;
  // The key gives each user a fresh player. Without `onDone` the queue would stop here, as it
  // loads nothing while an entry is current.
  return <Svga key={now.user.id} src={now.movie} once onDone={vehicles.seen} style={StyleSheet.absoluteFill} />;
}

/** The text in the banner's movie, which is drawn at twice the app's size. */
const Announcement = ({ user: { nick, levelInfo, nobleInfo, vipInfo } }: { user: UserInfo }) => (
  <View style={[s.line, { transform: [{ scale: 2 / w(1) }] }]}>
    <UserLevelTagWidget level={levelInfo?.level ?? 0} height={16} />
    <NobleTagWidget noble={nobleInfo} />
    <Txt
      size={12}
      weight={600}
      color={vipInfo?.vip?.status === 1 ? colors.accentSoft : colors.white}
      lines={1}
      style={s.name}
    >
      {nick}
    </Txt>
    <Txt size={12} color={colors.pale} style={s.words}>
      进入直播间
    </Txt>
  </View>
);

export const entranceViews = {
  entryBanner: UserEnterRoomEffectWidget,
  vehicle: UserEnterRoomVehicleWidget,
} satisfies FeatureViews;

const shadow = {
  textShadowColor: colors.shade,
  textShadowOffset: { width: 0, height: 1 },
  textShadowRadius: 1,
};
/**
 * The banner covers its whole parent, so `pointerEvents: 'none'` is needed for touches to reach
 * the room beneath. The announcement scales from its top left corner, which keeps it from growing
 * out of its place to the left or top. A long name shrinks so that the words after it still fit.
 */
const s = sheet({
  banner: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  line: { width: 235, height: 25, flexDirection: 'row', alignItems: 'center', transformOrigin: 'top left' },
  name: { flexShrink: 1, ...shadow },
  words: { marginLeft: 4, ...shadow },
});
