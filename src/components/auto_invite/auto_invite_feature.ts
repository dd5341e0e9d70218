import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { RoomFeature } from '#/control/room/room_feature';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';

type Guest = Gender.female | Gender.male;

/** Has people invited to the free seats of a private room again and again, as long as its host wants it. */
export class RoomAutoInvites extends RoomFeature {
  /** Whether the host wants it, by seat; nothing until the server has told. That alone invites nobody. */
  readonly isWanted: Partial<Record<Guest, boolean>> = {};
  /** What ends it. */
  readonly #sending = new Map<Gender | undefined, () => void>();

  /** The host has changed his mind. */
  switch(gender: Guest, isOn: boolean) {
    this.isWanted[gender] = isOn;
    this.#stop(gender);
    if (isOn) this.#start(gender);
    this.update();
  }

  override onSeatTaken({ publisher }: LiveRoomOnLiveUser) {
    this.#stop(publisher?.gender);
  }

  #stop(gender: Gender | undefined) {
    this.#sending.get(gender)?.();
    this.#sending.delete(gender);
  }

  #start(gender: Guest) {
    const { female, male } = duvArurConfig.privateAutoInviteConfig;
    const [first] = (gender === Gender.female ? female : male) ?? [];
    const seconds = first?.frequency ?? 0;
    if (seconds <= 0) return Logger.info(`${Gender[gender]} has no auto invite config, skip send auto invite`);
    const { liveId = '', roomId = '' } = this.roomInfo;
    const invite = () => void roomAction.doSendAutoInvite(liveId, gender, roomId);
    this.#sending.set(gender, this.every(seconds * 1000, invite));
    invite();
  }
}
