/*
 * Records one voice signature, counts its seconds and offers it for playing, repeating or
 * confirming. The status goes from ready to recording to recordSuccess, and back to ready if the
 * recording is too short, fails or is to be repeated. The running recording is held only until
 * stop takes it, so that it is ended once. The path names the file this state has to remove on
 * repeating or closing, unless confirm has passed it to the opener.
 */
import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import type { Route } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { Act } from '#/control/act';
import { VoiceMsgPlayerManager } from '#/features/chat/voice/voice_msg_player_manager';
import { OwnSignaturePlayer } from '#/features/voice_signature/signature_player';
import { UserVoiceInfo } from '#/model/user_details';
import { type Recording, type RecordingState, startRecording } from '#/platform/media/recorder';
import { files } from '#/platform/storage/files';
import { userId } from '#/utils/prefs/pref';
import { showToastWidget } from '#/utils/toast/toast_util';
import { VoiceMsgUtil } from '#/utils/voice_msg_util';

type EditRecordStatus = 'ready' | 'recording' | 'recordSuccess';

/** The result of the page. */
export interface RecordedVoice {
  audioPath: string;
  /** Seconds. */
  duration: number;
}

// In seconds.
const SHORTEST = 5;
export const LONGEST = 60;

const FAILED = '录音失败，请稍后重试';

/** The state of the page that records the user's voice signature. */
export class EditRecordVoiceState extends Controller {
  recordStatus: EditRecordStatus = 'ready';
  /** Seconds. */
  duration = 0;
  hintList: readonly string[] = ['你好，我叫___。我在寻找年龄在25-35岁的有缘人，如果你对我有兴趣，一定要和我联系呀！'];
  hintIndex = 0;
  /** Plays what was recorded. */
  player?: OwnSignaturePlayer;
  #recording?: Recording;
  /** The file of the last recording. */
  #path = '';

  override onInit() {
    void this.#loadHints();
  }

  override onClose() {
    void this.#recording?.cancel();
    this.#drop();
  }

  async #loadHints() {
    const lists = entriesOf(await ztAction.doGetDynConfigByKey('edit_voice_hint')).map(({ data }) => data);
    // The last list with entries wins; without one the built-in hint stays. Empty lists are passed
    // over because changeHint takes the remainder by the length, and a remainder by 0 is NaN.
    const texts = lists.findLast((list): list is unknown[] => Array.isArray(list) && list.length > 0);
    if (!texts) return;
    this.hintList = texts.map(String);
    this.update();
  }

  readonly changeHint = () => {
    this.hintIndex = (this.hintIndex + 1) % this.hintList.length;
    this.update();
  };

  readonly start = () => this.#starting.run();
  readonly #starting = this.own(new Act(() => this.#start()));

  async #start() {
    if (!(await permissionUtil.checkRecordPermission())) return;
    VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs();
    const path = `${VoiceMsgUtil.appVoiceStoragePath}/${VoiceMsgUtil.newName(userId())}`;
    try {
      await VoiceMsgUtil.createAppVoiceStorageDir();
      const recording = await startRecording(path, this.#hear);
      // The page may have closed while the microphone was starting. onClose had no recording to
      // cancel then, so it has to be done here, or recording would go on.
      if (this.closed) return await recording.cancel();
      this.#recording = recording;
      this.#path = path;
      this.#show('recording');
    } catch (error) {
      Logger.error(`start record with failed with: ${error}`);
      showToastWidget(FAILED);
    }
  }

  readonly #hear = ({ duration }: RecordingState) => {
    // Drops reports that come before the recording is stored or after stop has taken it. So the
    // duration doesn't change while the file is written.
    if (!this.#recording) return;
    // Begun seconds don't count: 4,900 ms give 4, which is still too short.
    this.duration = Math.min(LONGEST, Math.floor(duration / 1000));
    this.update();
    if (this.duration === LONGEST) void this.stop();
  };

  readonly stop = async () => {
    const recording = this.#recording;
    if (!recording) return;
    // Cleared before the first await, so that a second stop returns above and doesn't end the same
    // recording twice. The status remains recording until the file is written, so leave still asks
    // in the meantime.
    this.#recording = undefined;
    if (this.duration < SHORTEST) {
      showToastWidget('至少录制5秒哦');
      this.#show('ready');
      return recording.cancel();
    }
    try {
      await recording.stop();
      const voice = new UserVoiceInfo({ voiceSignature: this.#path, voiceDuration: this.duration });
      this.player = this.own(new OwnSignaturePlayer(voice));
      this.#show('recordSuccess');
    } catch (error) {
      Logger.error(`a voice signature was not kept: ${error}`);
      showToastWidget(FAILED);
      this.#show('ready');
    }
  };

  /** Ends recording and playing, as another page covers this one. */
  readonly rest = () => {
    void this.stop();
    this.player?.stop();
  };

  readonly again = () => {
    this.#drop();
    this.#show('ready');
  };

  readonly confirm = (route: Route) => {
    const voice: RecordedVoice = { audioPath: this.#path, duration: this.duration };
    this.#path = ''; // the file belongs to the opener now
    route.close(voice);
  };

  readonly leave = async (route: Route) => {
    if (this.recordStatus === 'ready') return void route.close();
    // Ends the recording before the question appears. If the user then stays, a long enough
    // recording is ready to be played, and a shorter one is gone.
    this.rest();
    if (await showConfirmDialog({ title: '是否确认放弃编辑？', confirmText: '确认', destructive: true })) route.close();
  };

  #drop() {
    this.player?.end();
    this.player = undefined;
    if (this.#path) void files.remove(this.#path).catch(() => {});
    this.#path = '';
  }

  #show(status: EditRecordStatus) {
    this.recordStatus = status;
    // After a success the duration is kept, since confirm passes it on with the file.
    if (status !== 'recordSuccess') this.duration = 0;
    this.update();
  }
}
