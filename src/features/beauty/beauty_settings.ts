import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { type Strength, TesmarBeauty } from '#/plugins/tesmar_beauty/tesmar_beauty';
import { attempt } from '#/utils/attempt';
import { getBeautyIndex, getBeautyParams, setBeautyIndex, setBeautyParams } from '#/utils/prefs/live_room';
import { BeautyParams, presets } from './beauty_params';

/** How the user wants to be seen by the camera: one of five presets, each as he has changed it. */
class BeautySettings {
  /** Whether the app has a filter of its own. The start of the streams says so. */
  enableBeauty = false;
  /** The chosen preset. */
  currentIndex = 0;
  beautyParamsList = this.defaultBeautyList.map(BeautyParams.copy);
  /** Whose they are, and whether he has changed any of them. */
  #owner: number | undefined;
  #isChanged = false;

  /** The configuration may have others than the app. */
  get defaultBeautyList(): readonly BeautyParams[] {
    const { defaultBeautyParams: told = [] } = DorvZTConfigManager.instance;
    return presets.map((preset, i) => (told[i] ? BeautyParams.fromJson(told[i]) : preset));
  }

  get beautyParams(): BeautyParams {
    return this.beautyParamsList[this.currentIndex] ?? (this.beautyParamsList[0] as BeautyParams);
  }

  /** The user's camera starts. */
  async initBeauty(uid: number) {
    if (!this.enableBeauty) return;
    this.#load(uid);
    await this.changeBeauty();
  }

  /** What he didn't save stays as long as he does; the next user begins with the defaults. */
  #load(uid: number) {
    const stored = storedParams(uid);
    if (stored.length || uid !== this.#owner || !this.#isChanged)
      this.beautyParamsList = this.defaultBeautyList.map((preset, i) => stored[i] ?? BeautyParams.copy(preset));
    this.#isChanged &&= uid === this.#owner;
    this.#owner = uid;
    const index = getBeautyIndex(uid);
    const chosen = index < 0 ? DorvZTConfigManager.instance.dynamicBeautyLevel : index;
    this.currentIndex = chosen in this.beautyParamsList ? chosen : 0;
  }

  /** Another preset was chosen. */
  changeBeauty() {
    return TesmarBeauty.setFullBeautyParams(this.beautyParams.toJson());
  }

  /** Changes the chosen preset; `saveBeauty` keeps it. */
  setStrength(which: Strength, value: number) {
    this.beautyParams[which] = value;
    this.#isChanged = true;
    return TesmarBeauty.setStrength(which, value);
  }

  resetCurrentBeautyParams() {
    const preset = this.defaultBeautyList[this.currentIndex];
    if (preset) this.beautyParamsList[this.currentIndex] = BeautyParams.copy(preset);
    return this.changeBeauty();
  }

  /** Tells whether all is kept. */
  saveBeauty(uid: number): boolean {
    const texts = this.beautyParamsList.map((params) => JSON.stringify(params));
    return setBeautyParams(uid, texts) && setBeautyIndex(uid, this.currentIndex);
  }

  /** Takes in what the server wants of the filter, also where the camera runs already. */
  async followConfiguration() {
    TesmarBeauty.onFaceDetected((duration) =>
      maidianApi.upload('face_detection_duration', 'action', { duration_ms: String(duration) }),
    );
    if (this.#owner) await this.initBeauty(this.#owner);
    await TesmarBeauty.setFaceReshapeEnable(DorvZTConfigManager.instance.isFaceReshaped);
  }

  /** An effect for as long as a gift plays; an empty path takes it off. */
  loadSticker = (path: string) => TesmarBeauty.loadSticker(path);
}

export const beautySettings = new BeautySettings();

emiter.on(
  'update_user_select_info',
  () => void attempt('beauty of the configuration', () => beautySettings.followConfiguration()),
);

/** None where they can't be read: the defaults do as well. */
function storedParams(uid: number): BeautyParams[] {
  try {
    return getBeautyParams(uid).map((text) => BeautyParams.fromJson(JSON.parse(text)));
  } catch (error) {
    Logger.error(`the stored beauty settings can't be read: ${error}`);
    return [];
  }
}
