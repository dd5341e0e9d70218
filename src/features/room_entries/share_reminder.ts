import { RoomFeature } from '#/features/room/room_feature';

/** Once in a visit, after three minutes, the share button shows a red envelope for some seconds. */
export class ShareReminder extends RoomFeature {
  isOn = false;
  #isPlanned = false;

  override onEntered() {
    if (this.#isPlanned) return;
    this.#isPlanned = true;
    this.after(180_000, () => {
      this.#turn(true);
      this.after(8000, () => this.#turn(false));
    });
  }

  #turn(isOn: boolean) {
    this.isOn = isOn;
    this.update();
  }
}
