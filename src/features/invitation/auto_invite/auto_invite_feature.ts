import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { int, record } from '#/base/record';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { RoomFeature } from '#/features/room/room_feature';
import { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';

type Guest = Gender.female | Gender.male;

const [ON, OFF] = [0, 1];
class Switches extends record({ femaleSwitch: int(ON), maleSwitch: int(ON) }) {}

/** Has people invited to the free seats of a private room again and again, as long as its host wants it. */
export class RoomAutoInvites extends RoomFeature {
  /** Whether the host wants it, by seat; nothing until the server has told. That alone invites nobody. */
  readonly isWanted: Partial<Record<Guest, boolean>> = {};
  /** What ends it. */
  readonly #sending = new Map<Gender | undefined, () => void>();

  /** Asks what the host wanted last. */
  async load() {
    const answer = await this.whileOpen(roomAction.doGetAutoInviteSwitchStatus(this.roomInfo.liveId ?? ''));
    const told = answer?.read((data) => Switches.fromJson(data));
    if (!told) return;
    this.isWanted[Gender.female] ??= told.femaleSwitch === ON;
    this.isWanted[Gender.male] ??= told.maleSwitch === ON;
    this.update();
  }

  /** The host has changed his mind. */
  switch(gender: Guest, isOn: boolean) {
    this.isWanted[gender] = isOn;
    const { [Gender.female]: female, [Gender.male]: male } = this.isWanted;
    void roomAction.doSetAutoInviteSwitchStatus(this.roomInfo.liveId ?? '', female ? ON : OFF, male ? ON : OFF);
    this.#stop(gender);
    if (isOn && !this.room.onLiveUsersController.onLiveItems[gender]?.onLiveUser) this.#start(gender);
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
