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
  /** The chosen preset. */
  currentIndex = 0;
  beautyParamsList = this.defaultBeautyList.map(BeautyParams.copy);
  /** Whose they are, and whether he has chosen or changed any: then they are newer than what is stored. */
  #owner: number | undefined;
  #isChanged = false;

  /** Whether the app uses its own filter. */
  get enableBeauty(): boolean {
    return DorvZTConfigManager.instance.beautyEnable;
  }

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
    this.load(uid);
    await this.changeBeauty();
  }

  /** What he has changed and not saved yet stays: the camera may start again while he still looks for what suits him. */
  load(uid: number) {
    if (uid === this.#owner && this.#isChanged) return;
    this.#owner = uid;
    this.#isChanged = false;
    const stored = storedParams(uid);
    this.beautyParamsList = this.defaultBeautyList.map((preset, i) => stored[i] ?? BeautyParams.copy(preset));
    const index = getBeautyIndex(uid);
    const chosen = index < 0 ? DorvZTConfigManager.instance.dynamicBeautyLevel : index;
    this.currentIndex = chosen in this.beautyParamsList ? chosen : 0;
  }

  choose(preset: number) {
    this.currentIndex = preset;
    this.#isChanged = true;
    return this.changeBeauty();
  }

  /** Shows him as the chosen preset says. */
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
    this.#isChanged = true;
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
