import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { CONFIG_LOADED, DorvZTConfigManager } from '#/control/config/remote_config';
import { type Strength, TesmarBeauty } from '#/plugins/tesmar_beauty/tesmar_beauty';
import { attempt } from '#/utils/attempt';
import { getBeautyIndex, getBeautyParams, setBeautyIndex, setBeautyParams } from '#/utils/prefs/live_room';
import { BeautyParams, presets } from './beauty_params';

/** The five presets of the camera's filter, each with the user's own changes. */
class BeautySettings {
  /** The chosen preset. */
  currentIndex = 0;
  beautyParamsList = this.defaultBeautyList.map(BeautyParams.copy);

  /** Whether the app uses its own filter. */
  get enableBeauty(): boolean {
    return DorvZTConfigManager.instance.beautyEnable;
  }

  /** The presets without the user's changes. The configuration may replace some. */
  get defaultBeautyList(): readonly BeautyParams[] {
    const { defaultBeautyParams: told = [] } = DorvZTConfigManager.instance;
    return presets.map((preset, i) => (told[i] ? BeautyParams.fromJson(told[i]) : preset));
  }

  get beautyParams(): BeautyParams {
    return this.beautyParamsList[this.currentIndex] ?? (this.beautyParamsList[0] as BeautyParams);
  }

  /** Called whenever the user's camera starts. */
  async initBeauty(uid: number) {
    if (!this.enableBeauty) return;
    this.load(uid);
    await this.changeBeauty();
  }

  load(uid: number) {
    const stored = storedParams(uid);
    this.beautyParamsList = this.defaultBeautyList.map((preset, i) => stored[i] ?? BeautyParams.copy(preset));
    const index = getBeautyIndex(uid);
    const chosen = index < 0 ? DorvZTConfigManager.instance.dynamicBeautyLevel : index;
    this.currentIndex = chosen in this.beautyParamsList ? chosen : 0;
  }

  choose(preset: number) {
    this.currentIndex = preset;
    return this.changeBeauty();
  }

  /** Gives the chosen preset to the filter. */
  changeBeauty() {
    return TesmarBeauty.setFullBeautyParams(this.beautyParams.toJson());
  }

  /** Changes the chosen preset; `saveBeauty` keeps it. */
  setStrength(which: Strength, value: number) {
    this.beautyParams[which] = value;
    return TesmarBeauty.setStrength(which, value);
  }

  resetCurrentBeautyParams() {
    const preset = this.defaultBeautyList[this.currentIndex];
    if (preset) this.beautyParamsList[this.currentIndex] = BeautyParams.copy(preset);
    return this.changeBeauty();
  }

  /** Returns whether all could be stored. */
  saveBeauty(uid: number): boolean {
    const texts = this.beautyParamsList.map((params) => JSON.stringify(params));
    return setBeautyParams(uid, texts) && setBeautyIndex(uid, this.currentIndex);
  }

  /** Takes over what the configuration says about the filter. */
  async followConfiguration() {
    TesmarBeauty.onFaceDetected((duration) =>
      maidianApi.upload('face_detection_duration', 'action', { duration_ms: String(duration) }),
    );
    await TesmarBeauty.setFaceReshapeEnable(DorvZTConfigManager.instance.isFaceReshaped);
  }

  /** Lays the effect of a gift on the picture; an empty path takes it off. */
  loadSticker = (path: string) => TesmarBeauty.loadSticker(path);
}

export const beautySettings = new BeautySettings();

emiter.on(CONFIG_LOADED, () => void attempt('beauty of the configuration', () => beautySettings.followConfiguration()));

/** Empty if they can't be read. */
function storedParams(uid: number): BeautyParams[] {
  try {
    return getBeautyParams(uid).map((text) => BeautyParams.fromJson(JSON.parse(text)));
  } catch (error) {
    Logger.error(`the stored beauty settings can't be read: ${error}`);
    return [];
  }
}
