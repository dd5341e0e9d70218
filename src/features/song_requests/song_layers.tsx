import type { ReactNode, RefObject } from 'react';
import { View } from 'react-native';
import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { addLayer } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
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
  /** From the top of the picture to the view that it explains. */
  above: number;
  /** In milliseconds. */
  delay: number;
  /** Comes by itself, and so waits until nothing else is open. The others explain what the user has just opened. */
  waitsForPrompts?: boolean;
}

/** By the name under which the phone stores that a guide was shown. */
const guides = {
  LiveRoomRequestMusicGuideInLiveRoom: {
    picture: 'out_request_guide',
    height: 264,
    above: 190,
    delay: 2000,
    waitsForPrompts: true,
  },
  LiveRoomRequestMusicGuideInPop: { picture: 'in_request_guide', height: 269, above: 179, delay: 500 },
  LiveRoomRequestMusicGuideDoing: { picture: 'do_music_guide', height: 301, above: 160, delay: 500 },
} satisfies Record<string, Guide>;
type LiveRoomRequestMusicGuideType = keyof typeof guides;

/** The layers over a room with song requests: the countdown, the start of a song, and the guides. */
export class SongLayers extends Controller {
  /** Closes the guide or the digit of the countdown that is shown: there is one of them at a time. */
  #shown?: () => void;
  #countdown?: () => void;

  constructor(readonly room: RoomController) {
    super();
  }

  #show(view: ReactNode) {
    this.#shown?.();
    this.#shown = this.atClose(addLayer(view));
  }
  #hide() {
    this.#shown?.();
    this.#shown = undefined;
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
    const close = this.atClose(addLayer(<LiveRoomChooseSongPlayStartWidget song={song} onClose={() => close()} />));
  }

  /** Explains a view, once on a phone, if it is still there after a while. `then` follows the tap that closes the guide. */
  guide(type: LiveRoomRequestMusicGuideType, view: RefObject<View | null>, then?: () => void) {
    if (getLiveSevenRoomMusicGuideStatus().includes(type)) return;
    const { delay, waitsForPrompts }: Guide = guides[type];
    const show = () => view.current?.measureInWindow((_x, y) => this.#showGuide(type, y, then));
    this.after(delay, () => (waitsForPrompts ? prompt(show, this) : show()));
  }

  #showGuide(type: LiveRoomRequestMusicGuideType, y: number, then?: () => void) {
    if (this.#shown) return;
    const close = () => {
      this.#hide();
      then?.();
    };
    this.#show(<LiveRoomRequestMusicGuide type={type} top={y - w(guides[type].above)} onPress={close} />);
    saveLiveSevenRoomMusicGuideStatus(type);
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
  onPress: () => void;
}

function LiveRoomRequestMusicGuide({ type, top, onPress }: GuideProps) {
  const { picture, height } = guides[type];
  return (
    <Backdrop name="知道了" onClose={onPress} style={s.guide}>
      <View style={[s.picture, { top }]}>
        <Img src={`images/live_request_music_${picture}.png`} width={375} height={height} style={s.clear} />
      </View>
    </Backdrop>
  );
}

const s = {
  ...sheet({
    clear: { backgroundColor: 'transparent' },
    picture: { position: 'absolute', left: 0 },
    countdown: { position: 'absolute', left: 125, top: 236, pointerEvents: 'none' },
  }),
  guide: {
    width: screen.width,
    height: screen.height,
    backgroundColor: colors.shade,
  } as const,
};
