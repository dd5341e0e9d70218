/*
 * Turns a press on the bar into a voice message. `press` runs one recording from the checks to the
 * handover to `ChatVoices`, and in the middle waits for a promise that `release`, `cancel` or the
 * time limit resolves through `#end`. The microphone reports time and level to `#hear` meanwhile.
 * The status tells the view what to draw and also decides whether a lifted finger sends or drops.
 */
import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { w } from '#/base/screen';
import { permissionUtil } from '#/components/permission_util';
import { isUserOnLive } from '#/features/room/pre_check';
import { type Recording, type RecordingState, startRecording } from '#/platform/media/recorder';
import { files } from '#/platform/storage/files';
import { userId } from '#/utils/prefs/pref';
import { showToastWidget } from '#/utils/toast/toast_util';
import { VoiceMsgUtil } from '#/utils/voice_msg_util';
import { ChatFeature } from '../chat_feature';
import { ChatVoices } from './chat_voices';
import { VoiceMsgPlayerManager } from './voice_msg_player_manager';

export type RecordStatus = 'none' | 'recording' | 'panningToCancel';

// In milliseconds.
const SHORTEST = 1000;
const LONGEST = 60_000;
/** Between two recordings. */
const REST = 1000;

/** Records while a finger lies on the bar. Moving it up cancels the recording. */
export class Recorder extends ChatFeature {
  status: RecordStatus = 'none';
  /** Seconds and hundredths. */
  timerText = '00:00';
  /** From 0 to 120. */
  level = 0;
  /**
   * True from an accepted press until its recording is stored, dropped or failed, so two never
   * overlap.
   */
  #isBusy = false;
  /**
   * Whether the finger still lies on the bar. The permission and the start take time, and
   * `#record` checks this after each of them.
   */
  #isHeld = false;
  #endedAt = 0;
  #duration = 0;
  /**
   * Resolves the promise that `#record` waits for. A promise settles once, so the first call
   * decides and later ones do nothing, as when the finger is lifted after the time limit.
   */
  #end: (isReleased: boolean) => void = () => {};

  override onInit() {
    this.listen('app_lifecycle_paused', this.cancel);
  }

  override onClose() {
    this.cancel();
  }

  readonly press = async () => {
    if (this.#isBusy) return tooOften(); // the last recording isn't stored yet
    this.#isBusy = true;
    this.#isHeld = true;
    try {
      await this.#record();
    } catch (error) {
      Logger.error(`recording a voice failed with ${error}`);
      showToastWidget('语音发送失败，请重试');
    }
    this.#isBusy = false;
  };

  /** `way`: the distance from the first touch, negative upwards. */
  readonly move = (way: number) => {
    // The two limits differ so that a trembling finger doesn't make the status flicker. With a
    // scale of 1, -11 switches to cancelling, -7 keeps it, and -4 returns to recording.
    if (this.status === 'recording' && way < w(-10)) this.#show('panningToCancel');
    else if (this.status === 'panningToCancel' && Math.abs(way) < w(5)) this.#show('recording');
  };

  readonly release = () => {
    this.#isHeld = false;
    this.#end(true);
  };

  /** Drops the recording. */
  readonly cancel = () => {
    this.#isHeld = false;
    this.#end(false);
  };

  async #record() {
    // The whole room would hear the message.
    if (isUserOnLive()) return showToastWidget('你当前正在上麦，无法录制语音消息，亲～', { dismissOtherToast: true });
    if (!(await permissionUtil.checkRecordPermission())) return;
    if (!this.#isHeld) return tooShort();
    // `#endedAt` is 0 before the first recording, so that one passes.
    if (Date.now() - this.#endedAt < REST) return tooOften();
    const name = VoiceMsgUtil.newName(userId(), this.chat.targetId);
    const path = `${VoiceMsgUtil.appAudioStoragePath}/${name}`;
    const recording = await this.#start(path);
    if (!recording) return;
    const ending = new Promise<boolean>((end) => {
      this.#end = end;
    });
    // If the finger is already up, the status stays "none" and `#hear` ignores all reports. The
    // duration is then still 0, and the recording is dropped as too short. In a closed chat it is
    // dropped without a toast.
    if (this.#isHeld) this.#show('recording');
    else this.#end(!this.closed); // the finger was lifted before the recording began: it is too short
    const isReleased = await ending;
    // Must be read before `#show('none')` overwrites the status.
    const isMovedUp = this.status === 'panningToCancel';
    this.#endedAt = Date.now();
    this.#show('none');

    if (!isReleased) return recording.cancel();
    // A short recording gets the toast even if the finger had moved up; a longer one that was
    // moved up is dropped silently.
    const isTooShort = this.#duration < SHORTEST;
    if (isTooShort) tooShort();
    if (isTooShort || isMovedUp) return recording.cancel();
    // The file is looked for and its MD5 taken after stopping, when the recording is complete.
    await recording.stop();
    if (!(await files.exists(path))) return showToastWidget('录音文件已丢失，请重试');
    await this.chat.part(ChatVoices)?.say(path, this.#duration, await files.md5(path));
    if (this.chat.about.group) maidianApi.upload('news_send_bar', 'basic', { type: 'voice' });
  }

  /** Undefined if the phone refuses. The user has been told. */
  async #start(path: string): Promise<Recording | undefined> {
    // Otherwise the microphone would pick up a message that is being played.
    VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs();
    this.#duration = 0;
    this.timerText = '00:00';
    try {
      await VoiceMsgUtil.createAppAudioStorageDir();
      return await startRecording(path, this.#hear);
    } catch (error) {
      Logger.error(`start record failed with: ${error}`);
      tooOften();
    }
  }

  readonly #hear = ({ duration, level }: RecordingState) => {
    if (this.status === 'none') return;
    this.#duration = Math.floor(duration);
    this.level = level;
    // Reports can come later than the limit: 60 250 ms would read "60:25" without this case.
    this.timerText = duration < LONGEST ? secondsOf(duration) : '60:00';
    if (duration >= LONGEST) this.#end(true);
    this.update();
  };

  #show(status: RecordStatus) {
    this.status = status;
    this.update();
  }
}

const tooOften = () => showToastWidget('请勿频繁操作，歇会再来吧，亲～', { dismissOtherToast: true });
const tooShort = () => showToastWidget('录音时间太短', { dismissOtherToast: true });

/**
 * Both parts are rounded down: 7089 ms gives 7 seconds and 8 hundredths, "07:08".
 */
const secondsOf = (duration: number) =>
  [duration / 1000, (duration % 1000) / 10].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
