import type { ApiResponse } from '#/api/api_common';
import { announce } from '#/api/request';
import { uploadVoiceAction } from '#/api/upload_action';
import { nav, type Route } from '#/base/navigation';
import type { Json } from '#/base/record';
import { trackConditionClickConfirm } from '#/control/track/track_personal';
import { copyOf } from '#/features/voice_signature/voice_play_manager';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { UserVoiceInfo } from '#/model/user_details';
import { files } from '#/platform/storage/files';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RecordedVoice } from '../edit_record_voice_state';
import { ProfileDraft } from '../profile_draft';
import type { Condition } from './conditions';

const FAILED = '上传语音签名失败，请重新上传';

/** The user's conditions for a partner, and a new voice signature. */
export class MyFriendsConditionController extends ProfileDraft {
  /** A new recording that isn't uploaded yet. */
  #recorded?: RecordedVoice;

  constructor(route: Route) {
    super(route, '您的征友条件已经修改，\n退出前要保存吗？');
  }

  override onClose() {
    if (this.#recorded) void files.remove(this.#recorded.audioPath).catch(() => {});
  }

  readonly answer = async (condition: Condition) => {
    const text = await condition.ask(this.editedUser);
    if (text) this.change({ [condition.key]: text });
    else if (condition.alwaysChanges) {
      this.conditionChanged = true;
      this.markChanged();
    }
  };

  readonly jumpToEditVoicePage = async () => {
    const recorded = (await nav.push('/personal/edit_record_voice')) as RecordedVoice | undefined;
    if (!recorded) return;
    this.#recorded = recorded;
    const { audioPath: voiceSignature, duration: voiceDuration } = recorded;
    this.editedUser.voiceInfo = new UserVoiceInfo({ voiceSignature, voiceDuration });
    this.markChanged();
  };

  override readonly save = async (): Promise<void> => {
    const answer = await this.saving.run();
    if (answer?.errorCode !== 0) return;
    if (this.#recorded) return this.markChanged(); // not uploaded: the page stays open for another try
    showToastWidget('用户信息更新成功');
    this.finish(answer);
  };

  protected async send(): Promise<ApiResponse | undefined> {
    trackConditionClickConfirm();
    const isFiltered = this.isChanged('friend_ages', 'friend_locations');
    const voice = await this.#upload();
    const answer = await this.submit(voice?.fields ?? {}, voice && { voiceInfo: voice.info });
    if (!answer) return;
    if (voice) await this.#keep(voice.info);
    if (this.#recorded) showToastWidget(FAILED);
    if (isFiltered)
      announce('update_user_area_age', {
        friend_ages: SelectAgeAndAreaManager.getSelectAge(),
        friend_locations: SelectAgeAndAreaManager.getSelectArea(),
      });
    return answer;
  }

  /** Undefined without a new recording, or if the upload fails. */
  async #upload(): Promise<{ fields: Json; info: UserVoiceInfo } | undefined> {
    if (!this.#recorded) return;
    const { audioPath, duration } = this.#recorded;
    if (!(await files.exists(audioPath))) {
      this.#recorded = undefined;
      return;
    }
    const md5 = await files.md5(audioPath);
    const { url } = await uploadVoiceAction.uploadVoice(audioPath, md5);
    if (!url) return;
    const size = await files.size(audioPath);
    return {
      fields: { voice_signature: url, voice_duration: duration, voice_md5: md5, voice_file_size: size },
      info: new UserVoiceInfo({ voiceSignature: url, voiceDuration: duration, voiceMd5: md5, voiceFileSize: size }),
    };
  }

  /** Moves the recording to where players look for their copy, so that it isn't downloaded. */
  async #keep({ voiceMd5 }: UserVoiceInfo) {
    const copy = copyOf(voiceMd5);
    if (this.#recorded && copy) await files.move(this.#recorded.audioPath, copy).catch(() => {});
    this.#recorded = undefined;
  }
}
