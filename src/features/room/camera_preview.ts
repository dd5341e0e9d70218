import { PixelRatio } from 'react-native';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';
import { screen } from '#/base/screen';
import { permissionUtil } from '#/components/permission_util';
import { beautySettings } from '#/features/beauty/beauty_settings';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';
import { streamEngine } from '#/platform/stream/engine';
import type { VideoConfig } from '#/platform/stream/types';
import { attempt } from '#/utils/attempt';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Larger than the pictures of guests. */
const VIDEO: VideoConfig = {
  capture: { width: 540, height: 960 },
  encode: { width: 540, height: 960 },
  fps: 15,
  bitrate: 1_200_000,
};

const { publisher } = streamEngine;

/** The picture of the user's camera on a page for opening a room. Leaving the page turns the camera off. */
export class CameraPreview extends Controller {
  /** Of the picture; -1 while there is none. */
  textureId = -1;
  /** Of the start that counts; nothing while the camera is off. */
  #start?: symbol;

  /** `startsAtOnce`: or else when something that covered the page has closed. */
  constructor(
    readonly page: Route,
    readonly startsAtOnce = true,
  ) {
    super();
  }

  override onInit() {
    void this.page.result.then(() => this.stop());
    if (this.startsAtOnce) void this.start();
  }

  override onClose() {
    this.stop();
  }

  async start() {
    const start = Symbol();
    this.#start = start;
    const isWanted = () => this.#start === start;
    if (!(await permissionUtil.checkPublishPermission())) {
      if (isWanted()) this.#giveUp('未开启相机和麦克风权限，无法开启直播', 5000);
      return;
    }
    const textureId = isWanted() ? await open(isWanted) : -1;
    if (!isWanted()) return;
    if (textureId < 0) return this.#giveUp('开启直播预览失败，请退出页面后重新开启直播');
    this.textureId = textureId;
    this.update();
    void attempt('beauty', () => beautySettings.initBeauty(Dadavav.instance.currentLogonUser?.id ?? 0));
  }

  /** Does nothing once the camera is off: by then it may belong to a room. */
  stop() {
    if (!this.#start) return;
    this.#start = undefined;
    publisher.stopPreview();
    publisher.destroyPreview();
    Logger.info('stop preview');
    this.textureId = -1;
    this.update();
  }

  /** The page is of no use without the camera. */
  #giveUp(why: string, duration?: number) {
    this.stop();
    showToastWidget(why, { duration });
    nav.popUntil((route) => route === this.page);
    this.page.close();
  }
}

/** Gives the id of the picture, or -1. */
async function open(isWanted: () => boolean): Promise<number> {
  publisher.setAutoGain(true);
  publisher.setVideoConfig(VIDEO);
  publisher.setMirror(hostPlatform() === 'android' ? 2 : 1);
  await publisher.enableCamera(true);
  await publisher.setBeautify(beautySettings.enableBeauty ? 0 : 5);
  const scale = PixelRatio.get();
  const size = { width: Math.trunc(screen.width * scale), height: Math.trunc(screen.height * scale) };
  let textureId = isWanted() ? await publisher.createPreview(size) : -1;
  if (textureId < 0 && isWanted()) {
    Logger.warning(`create preview renderer failed with preview texture id: ${textureId}, try to recreate`);
    publisher.destroyPreview();
    textureId = await publisher.createPreview(size);
  }
  const isShown = textureId >= 0 && isWanted() && (await publisher.setPreviewMode(1)) && isWanted();
  return isShown && (await publisher.startPreview()) ? textureId : -1;
}
