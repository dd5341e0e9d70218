/*
 * Draws the room's views of song requests: the card that opens the song list, the line with the
 * price of jumping the queue, and the animation for turning requests on. They take their state
 * from room.songRequests, redraw with it and show nothing while it is absent. The tip and the
 * animation work by flags on that controller: the view shows while its flag is set, then clears it
 * and calls update, so that the next redraw leaves it out.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useEvent, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { trackQueueJumpSetupClickEvent, trackSongDiangedianji } from '#/control/track/track_song';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import type { LiveRoomChooseSongStatisticsModel } from '#/model/song_request';
import { getFormatStrForIntNum } from '#/utils/amount_text';
import { AudioUtil } from '#/utils/audio_util';
import { getRoomDuvarurTipStatus, setRoomDuvarurTipStatus } from '#/utils/prefs/live_room';
import { showToastWidget } from '#/utils/toast/toast_util';
import { openInsertSetting } from './jump_prices';
import { showPlayList } from './play_list';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

interface SongsProps {
  songs: LiveRoomRequestMusicController;
}

/** The name under which the phone stores that the tip was shown. */
const TIP = 'room_music_tip';

/**
 * The switch is read at the moment of the tap, since a message card's event can come while
 * requests are off. The tap is tracked in both cases.
 */
function chooseSongWidgetClick({ songRequests: songs }: RoomController) {
  if (songs?.liveMusicRequestSwitch) showPlayList(songs);
  else showToastWidget('点歌厅已关闭');
  trackSongDiangedianji();
}

/** Opens the list of songs, also for the cards among the room's messages. */
export function SongEntrance({ room }: RoomViewProps) {
  useRedraw(room.songRequests);
  // Registered before the switch is checked below, so the event is heard even while the card is
  // hidden, and is then answered with the toast.
  useEvent('request_songs', () => chooseSongWidgetClick(room));
  const { songRequests: songs } = room;
  return songs?.liveMusicRequestSwitch ? <Entrance songs={songs} /> : null;
}

function Entrance({ songs }: SongsProps) {
  const card = useRef<View>(null);
  // Runs again only for another controller. What guide returns goes to React as the effect's
  // cleanup. The ref needs a real native view, hence collapsable={false} below.
  useEffect(() => songs.layers.guide('LiveRoomRequestMusicGuideInLiveRoom', card), [songs]);
  // The controller asks for the tip, and the stored mark keeps it from coming back once it has
  // been shown.
  const hasNews = songs.showChooseSongTip && !getRoomDuvarurTipStatus(TIP);
  // Runs when the tip is over. This component has no useRedraw itself: update redraws
  // SongEntrance, and this with it. The stored mark outlasts the controller and its flag.
  const forgetNews = () => {
    songs.showChooseSongTip = false;
    songs.update();
    setRoomDuvarurTipStatus(TIP);
  };
  return (
    <View ref={card} collapsable={false} style={s.entrance}>
      <Tap sinks role="button" onPress={() => chooseSongWidgetClick(songs.room)} style={s.card}>
        <Img src="images/live_room_choose_song_router_bg.png" width={70} height={42} style={s.ground} />
        <Txt size={10} weight={500} color={colors.white}>
          立即点歌
        </Txt>
        <Txt size={10} lines={1} color={colors.pale}>
          {summaryOf(songs.songStatistics)}
        </Txt>
      </Tap>
      {hasNews && (
        <View style={s.tip}>
          <TipsWithAnimationWidget
            text={'你点的歌曲在这啦\n点击查看吧'}
            displayTime={5000}
            right={25}
            showAnimate={false}
            callback={forgetNews}
          />
        </View>
      )}
    </View>
  );
}

/**
 * 3 people and 5 songs give 3人已点5首. If either is missing or 0, the invitation is shown instead;
 * the default {} covers statistics that are still undefined.
 */
function summaryOf({ people, song }: Partial<LiveRoomChooseSongStatisticsModel> = {}): string {
  return people && song && people > 0 && song > 0 ? `${people}人已点${song}首` : '赶快来嗨歌吧';
}

/** What it costs to be sung first. */
export function InsertQueueLine({ room }: RoomViewProps) {
  const { songRequests: songs } = room;
  // Stands before the early return, as hooks must run in the same order in each render.
  useRedraw(songs);
  const price = songs?.insertQueueInfo?.curPrice;
  if (!songs?.liveMusicRequestSwitch || price === undefined) return null;
  const isCreator = isMe(room.roomInfo.creator?.id);
  const setPrices = () => {
    trackQueueJumpSetupClickEvent(0);
    openInsertSetting(songs, 0);
  };
  return (
    <View style={s.line}>
      <Tap role="button" onPress={() => chooseSongWidgetClick(room)}>
        <Txt size={10} color={colors.white}>
          当前插队需 {getFormatStrForIntNum(price)} 钻({songs.currentModeName})
        </Txt>
      </Tap>
      {isCreator && (
        <Tap role="button" onPress={setPrices} style={s.settings}>
          <Txt size={10} color={colors.accent}>
            设置
          </Txt>
        </Tap>
      )}
    </View>
  );
}

/** The animation that plays when song requests are turned on. */
export function SongsTurnedOn({ room: { songRequests: songs } }: RoomViewProps) {
  useRedraw(songs);
  const plays = !!songs?.playRequestMusicSVGA;
  // With plays as the dependency, redraws during the animation do not start the sound again; it
  // starts each time the flag goes up.
  useEffect(() => {
    if (plays) AudioUtil.playLiveRoomSongSwitchTurnOn();
  }, [plays]);
  if (!songs || !plays) return null;
  // Without the reset the flag would stay up, and turning requests on later would not change
  // plays, so the sound would not start.
  const end = () => {
    songs.playRequestMusicSVGA = false;
    songs.update();
  };
  return <Svga once src="images/live_request_music_switch_animation.svga" onDone={end} style={s.opening} />;
}

/**
 * The tip sits outside the card, which hides its overflow, and at bottom 50 it floats 8 above the
 * card's height of 42. The opening lets touches through to what lies beneath it.
 */
const s = sheet({
  entrance: { width: 70, height: 42 },
  card: {
    width: 70,
    height: 42,
    borderRadius: 8,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
  },
  ground: { position: 'absolute', left: 0, top: 0 },
  tip: { position: 'absolute', right: 0, bottom: 50, width: 146 },
  line: {
    height: 25,
    borderRadius: 12.5,
    paddingLeft: 10,
    paddingRight: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.accent,
  },
  settings: {
    marginRight: -7,
    width: 34,
    height: 19,
    borderRadius: 9.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  opening: { width: 375, height: 667, pointerEvents: 'none' },
});
