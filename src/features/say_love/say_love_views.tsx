/*
 * Draws the two say-love parts of a room: a heart that shows the level and progress, and a film
 * for the moment the goal is reached. Both redraw with the room's sayLove controller and pick what
 * to show from its activityState. 'none' hides the heart, while 'playDone' stops its taps and
 * brings up the film. When the film is done it calls endUnlock on the controller.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { dealWithImage } from '#/base/picture_address';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { trackSayLoveHeart } from '#/control/track/track_say_love';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { showSayLovePop } from './say_love_pop';

/**
 * The level with a picture of its own and no numbers. Other levels above 0 put their number into a
 * film's file name, so each needs its images/live_room_heart_N.svga.
 */
const FULL = 7;

/** The intimacy of the two guests as a heart that fills. A tap explains it. */
function HeartMeter({ room: { sayLove } }: RoomViewProps) {
  // Has to stay above the early return, since React needs the same hooks in each render.
  useRedraw(sayLove);
  const { heartLevel, progress, activityState } = sayLove;
  if (activityState === 'none') return null;
  const open = () => {
    // Tracked even if showSayLovePop then opens nothing because a guest is absent.
    trackSayLoveHeart(sayLove.place);
    showSayLovePop(sayLove);
  };
  return (
    <View style={s.row}>
      <Img src="images/live_say_love_leg.png" width={375} height={48} style={[s.over, s.clear]} />
      {heartLevel === FULL && <Svga src="images/live_room_say_love_heart_up.svga" style={s.rising} />}
      <Tap
        sinks
        guard
        role="button"
        aria-label="亲密值"
        disabled={activityState === 'playDone'}
        onPress={open}
        style={s.heart}
      >
        {heartLevel === FULL ? (
          <Img src="images/live_room_say_love_expand.png" width={50} height={48} style={s.clear} />
        ) : (
          <>
            {heartLevel ? (
              <Svga src={`images/live_room_heart_${heartLevel}.svga`} style={s.movie} />
            ) : (
              <Img src="images/live_say_love_last_heart.png" width={50} height={48} style={s.clear} />
            )}
            <Progress of={progress} />
          </>
        )}
      </Tap>
    </View>
  );
}

function Progress({ of: [value, total] }: { of: [value: number, total: number] }) {
  // Counts the characters of both numbers without the slash: 99/520 has 5 and keeps the large
  // type, 520/1314 has 7 and gets the small one.
  const isLong = `${value}${total}`.length > 5;
  return (
    <Txt size={isLong ? 8 : 11} weight={700} color={colors.white} lines={1} style={s.words}>
      {value}
      <Txt size={isLong ? 7 : 9} color={colors.pale}>
        /{total}
      </Txt>
    </Txt>
  );
}

/** The film with the portraits of the two, when the goal is reached. */
function Unlocked({ room: { sayLove } }: RoomViewProps) {
  useRedraw(sayLove);
  if (sayLove.activityState !== 'playDone') return null;
  const portraits = { img_316: sayLove.man, img_317: sayLove.woman };
  // The keys name the pictures to replace in the film. A user without a usable portrait gets no
  // entry at all, rather than an undefined one.
  const replace = Object.entries(portraits).flatMap(([key, user]) => {
    const portrait = dealWithImage(user?.portrait, { width: 162 });
    return portrait ? [[key, portrait]] : [];
  });
  // endUnlock is passed without its object, so it must not rely on being called as a method.
  return (
    <Svga
      src="images/live_room_say_love_two_head.svga"
      once
      onDone={sayLove.endUnlock}
      replace={Object.fromEntries(replace)}
      style={s.film}
    />
  );
}

export const sayLoveViews = { heartMeter: HeartMeter, sayLove: Unlocked } satisfies FeatureViews;

/**
 * The rising film is centred on the row: (375 - 160) / 2 = 107.5 and (48 - 52) / 2 = -2.
 */
const s = sheet({
  row: { width: 375, height: 48, alignItems: 'center' },
  over: { position: 'absolute', left: 0, top: 0 },
  clear: { backgroundColor: 'transparent' },
  rising: { position: 'absolute', left: 107.5, top: -2, width: 160, height: 52 },
  heart: { width: 64, height: 48, alignItems: 'center', justifyContent: 'center' },
  movie: { width: 50, height: 48 },
  words: {
    position: 'absolute',
    top: 16,
    width: 64,
    textAlign: 'center',
    textShadowColor: colors.shade,
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 2,
  },
  film: { width: 375, height: 340 },
});
