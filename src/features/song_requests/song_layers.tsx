import type { ReactNode, RefObject } from 'react';
import { View } from 'react-native';
import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { addLayer, here } from '#/base/navigation';
import { scaled, screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Backdrop } from '#/components/backdrop';
import { Act } from '#/control/act';
import { prompt } from '#/features/room/prompt';
import type { RoomController } from '#/features/room/room_controller';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';
import { AudioUtil } from '#/utils/audio_util';
import { getLiveSevenRoomMusicGuideStatus, saveLiveSevenRoomMusicGuideStatus } from '#/utils/prefs/other_rooms';
import { showToastWidget } from '#/utils/toast/toast_util';
import { LiveRoomChooseSongPlayStartWidget } from './song_begins';

const SECOND = 1000;
const countdownImages = ['ten', 'nine', 'eight', 'seven', 'six', 'five', 'four', 'three', 'two', 'one'].map(
  (second) => `images/live_request_music_waiting_${second}.png`,
);

interface Guide {
  picture: string;
  height: number;
  /** From its upper edge to what it points at. */
  above: number;
  delay: number;
  /** Where in the picture the button is that it points at. */
  button?: { left: number; top: number; width: number; height: number };
}

/** By the name under which the phone remembers it. */
const guides = {
  LiveRoomRequestMusicGuideInLiveRoom: {
    picture: 'out_request_guide',
    height: 264,
    above: 190,
    delay: 2000,
    button: { left: 295, top: 190, width: 70, height: 42 },
  },
  LiveRoomRequestMusicGuideInPop: {
    picture: 'in_request_guide',
    height: 269,
    above: 179,
    delay: 500,
    button: { left: 107.5, top: 181, width: 160, height: 44 },
  },
  LiveRoomRequestMusicGuideDoing: { picture: 'do_music_guide', height: 301, above: 160, delay: 500 },
} satisfies Record<string, Guide>;
type LiveRoomRequestMusicGuideType = keyof typeof guides;

interface GuideEnds {
  /** By a tap on the button that it points at. */
  onAccept?: () => void;
  /** By any other tap. */
  onGone?: () => void;
}

/** What lies over a room because of its songs: the last seconds before one, its beginning, and what explains it all. */
export class SongLayers extends Controller {
  /** A guide or a second of the countdown: never both. */
  #shown?: () => void;
  #countdown?: () => void;
  #beginning = () => {};

  constructor(readonly room: RoomController) {
    super();
  }

  #show(view: ReactNode) {
    this.#shown?.();
    this.#shown = this.atClose(addLayer(view));
    this.update();
  }
  #hide() {
    this.#shown?.();
    this.#shown = undefined;
    this.update();
  }

  // Ten seconds, for all in the room at once.

  readonly #asking = this.own(
    new Act(() => liveRoomRequestMusicAction.countdownAction(this.room.roomInfo.liveId ?? '')),
  );
  async requestCountdown() {
    if (this.#countdown) return showToastWidget(`${countdownImages.length}s后再点击哦`);
    const answer = await this.#asking.run();
    if (answer?.errorCode === 0) this.handleCountdownTime();
    else if (answer) toastFailure(answer);
  }

  handleCountdownTime() {
    let seconds = 0;
    this.#countdown ??= this.every(SECOND, () => {
      const image = countdownImages[seconds++];
      if (!image) return this.stopCountdown();
      AudioUtil.playLiveRoomSongWait();
      this.#show(<Countdown image={image} />);
    });
  }

  stopCountdown() {
    if (!this.#countdown) return;
    this.#countdown();
    this.#countdown = undefined;
    this.#hide();
  }

  /** Tells whose song begins. What lies below can still be used. */
  playStartShowDialog(song?: LiveRoomMusicianSingModel) {
    this.#beginning();
    const close = this.atClose(addLayer(<LiveRoomChooseSongPlayStartWidget song={song} onClose={() => close()} />));
    this.#beginning = close;
  }

  /** The user learns that he can ask for songs, or is about to: whatever else explains the room comes later. */
  get isIntroducing(): boolean {
    return !!this.#shown || !getLiveSevenRoomMusicGuideStatus().includes('LiveRoomRequestMusicGuideInLiveRoom');
  }

  /** He has asked for a song before anything told him how. */
  endIntroduction() {
    saveLiveSevenRoomMusicGuideStatus('LiveRoomRequestMusicGuideInLiveRoom');
  }

  /** Points at a view, once on a phone, unless something else is in the way by then. The result ends it. */
  guide(type: LiveRoomRequestMusicGuideType, view: RefObject<View | null>, ends: GuideEnds): () => void {
    const isKnown = () => getLiveSevenRoomMusicGuideStatus().includes(type);
    if (isKnown()) return () => {};
    const isHere = here();
    let isOver = false;
    let hide = () => {};
    const come = () =>
      view.current?.measureInWindow((_x, y) => {
        if (!isOver && !isKnown()) hide = this.#point(type, y, ends);
      });
    const isInRoom = type === 'LiveRoomRequestMusicGuideInLiveRoom'; // the others explain what he has opened himself
    let callOff = this.after(guides[type].delay, () => {
      if (isInRoom) callOff = prompt(come, this);
      else if (isHere()) come();
    });
    return this.atClose(() => {
      isOver = true;
      callOff();
      hide();
    });
  }

  #point(type: LiveRoomRequestMusicGuideType, y: number, { onAccept, onGone }: GuideEnds): () => void {
    if (this.#shown || this.closed) return () => {};
    const top = y - w(guides[type].above);
    const then = (go?: () => void) => () => {
      this.#hide();
      go?.();
    };
    this.#show(<LiveRoomRequestMusicGuide type={type} top={top} onAccept={then(onAccept)} onPress={then(onGone)} />);
    saveLiveSevenRoomMusicGuideStatus(type);
    const shown = this.#shown;
    return () => this.#shown === shown && this.#hide();
  }
}

const Countdown = ({ image }: { image: string }) => (
  <View style={s.countdown}>
    <Img src={image} width={125} height={125} style={s.clear} />
  </View>
);

interface GuideProps {
  type: LiveRoomRequestMusicGuideType;
  top: number;
  onAccept: () => void;
  onPress: () => void;
}

function LiveRoomRequestMusicGuide({ type, top, onAccept, onPress }: GuideProps) {
  const { picture, height, button }: Guide = guides[type];
  return (
    <Backdrop name="知道了" onClose={onPress} style={s.guide}>
      <View style={[s.picture, { top }]}>
        <Img src={`images/live_request_music_${picture}.png`} width={375} height={height} style={s.clear} />
        {button && <Tap role="button" aria-label="点歌" onPress={onAccept} style={[s.button, scaled(button)]} />}
      </View>
    </Backdrop>
  );
}

const s = {
  ...sheet({
    clear: { backgroundColor: 'transparent' },
    picture: { position: 'absolute', left: 0 },
    button: { position: 'absolute' },
    countdown: { position: 'absolute', left: 125, top: 236, pointerEvents: 'none' },
  }),
  guide: {
    width: screen.width,
    height: screen.height,
    backgroundColor: colors.shade,
  } as const,
};
