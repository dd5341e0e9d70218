import { configAction } from '#/api/config_action';
import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { subscribeZTMessage } from '#/control/sdk/conn_sdk';
import { visit } from '#/control/track/event';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { BurstLampModel } from '#/model/burst_lamp';
import type { RoomInfo } from '#/model/room';
import { readEach } from '#/utils/read_each';

/** The scene on the long connection that brings pendants. */
const SCENE = '1000001';

/** The pendants of games, which stay in a room for some seconds. Each push brings the whole list. */
export class RoomBurstLampController extends RoomFeature {
  burstLamps: readonly BurstLampModel[] = [];
  /** When the server sent the list, in milliseconds. */
  #since = 0;
  #stopCounting = () => {};

  override onEntered() {
    this.atClose(subscribeZTMessage(SCENE, this.#hear));
    this.after(AFTER_PICTURES, () => void this.loadRoomBurstLampWidgetsData());
  }
  override onMessagesMissed() {
    return this.loadRoomBurstLampWidgetsData();
  }

  async loadRoomBurstLampWidgetsData() {
    const answer = await this.whileOpen(configAction.doGetBurstLampWidgets(this.roomInfo.roomType ?? ''));
    const lamps = answer?.read((data: unknown) => readEach(data, BurstLampModel));
    if (lamps?.length) this.#show(lamps);
  }

  readonly #hear = (text: string) => {
    try {
      const { body } = JSON.parse(text);
      const lamps: unknown = isMap(body) && typeof body.extra === 'string' ? JSON.parse(body.extra) : undefined;
      if (Array.isArray(lamps)) this.#show(readEach(lamps, BurstLampModel));
    } catch (error) {
      Logger.error(`pendants of the room were left out: ${error}`);
    }
  };

  /** By the clock, as timers rest while the app is away. Undefined for a pendant that stays. */
  secondsLeft({ countDown }: BurstLampModel): number | undefined {
    return countDown === undefined ? undefined : Math.max(0, countDown - Math.floor((Date.now() - this.#since) / 1000));
  }

  #show(lamps: readonly BurstLampModel[]) {
    this.#since = Date.now();
    this.burstLamps = lamps;
    this.#stopCounting();
    if (lamps.some(({ countDown }) => countDown !== undefined))
      this.#stopCounting = this.every(1000, () => this.#count());
    for (const lamp of lamps) trackBurstLamp(this.roomInfo, lamp);
    this.update();
  }

  #count() {
    this.burstLamps = this.burstLamps.filter((lamp) => this.secondsLeft(lamp) !== 0);
    if (!this.burstLamps.length) this.#stopCounting();
    this.update();
  }
}

const trackBurstLamp = visit('pendant_lottery_popup', (room: RoomInfo, { title }: BurstLampModel) => ({
  room_type: room.roomType,
  creator_id: room.creatorId,
  type: title,
}));
