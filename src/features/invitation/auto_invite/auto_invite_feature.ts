import { roomAction } from '#/api/room_action';
import { change, learn } from '#/base/learn';
import { int, record } from '#/base/record';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { untilAnswered, untilTold } from '#/control/until_told';
import { RoomFeature } from '#/features/room/room_feature';
import { Gender } from '#/model/gender';

type Guest = Gender.female | Gender.male;
const GUESTS = [Gender.female, Gender.male] as const;

const [ON, OFF] = [0, 1];
class Switches extends record({ femaleSwitch: int(ON), maleSwitch: int(ON) }) {}

/** Invites users to the free seats of a private room again and again, while its host has that turned on. */
export class RoomAutoInvites extends RoomFeature {
  /** The host's switch for each seat. Empty until loaded. */
  readonly isWanted: Partial<Record<Guest, boolean>> = {};
  /** For each seat with invitations, the function that ends them. */
  readonly #sending = new Map<Guest, () => void>();

  override onInit() {
    this.listen('refresh_index_page', () => this.#follow()); // the configuration with the pauses may have loaded
  }

  /** Loads the host's switches, and starts the invitations. */
  async load() {
    const asked = untilTold(this, async () => {
      const answer = await roomAction.doGetAutoInviteSwitchStatus(this.roomInfo.liveId ?? '');
      return answer.read((data) => Switches.fromJson(data));
    });
    await learn(this, asked, (told) => {
      if (!told) return;
      this.isWanted[Gender.female] = told.femaleSwitch === ON;
      this.isWanted[Gender.male] = told.maleSwitch === ON;
    });
    this.#follow();
  }

  /** Seconds between two invitations to a seat. 0 if there are none. */
  pauseFor(gender: Guest): number {
    const { female, male } = duvArurConfig.privateAutoInviteConfig;
    const [first] = (gender === Gender.female ? female : male) ?? [];
    return Math.max(0, first?.frequency ?? 0);
  }

  switch(gender: Guest, isOn: boolean) {
    change(this, () => {
      this.isWanted[gender] = isOn;
    });
    void untilAnswered(this, () => this.#keep());
    this.#follow();
  }

  /** Stores the switches for the host's next room. */
  #keep() {
    const { [Gender.female]: female, [Gender.male]: male } = this.isWanted;
    return roomAction.doSetAutoInviteSwitchStatus(this.roomInfo.liveId ?? '', female ? ON : OFF, male ? ON : OFF);
  }

  override onSeatTaken() {
    this.#follow();
  }
  override onSeatLeft() {
    this.#follow();
  }

  /** Starts and stops the invitations, as seats and switches have changed. */
  #follow() {
    for (const gender of GUESTS) {
      const isFree = !this.room.onLiveUsersController.onLiveItems[gender]?.onLiveUser;
      const isDue = !!this.isWanted[gender] && isFree && this.pauseFor(gender) > 0;
      if (isDue === this.#sending.has(gender)) continue;
      if (isDue) this.#invite(gender);
      else this.#stop(gender);
    }
    this.update();
  }

  #stop(gender: Guest) {
    this.#sending.get(gender)?.();
    this.#sending.delete(gender);
  }

  #invite(gender: Guest) {
    const { liveId = '', roomId = '' } = this.roomInfo;
    const invite = () => void roomAction.doSendAutoInvite(liveId, gender, roomId);
    invite();
    this.#sending.set(gender, this.every(this.pauseFor(gender) * 1000, invite));
  }
}
