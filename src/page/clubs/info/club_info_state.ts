import { groupAction } from '#/api/group_action';
import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { untilDone, untilTold } from '#/control/until_told';
import { learnClub, newMembersOf, standingIn } from '#/features/clubs/club_facts';
import { isClubMuted, muteClub } from '#/features/clubs/club_settings';
import { readMembers } from '#/features/clubs/group_members';
import { BlindNewMemberCount, type Group, GroupRole } from '#/model/group';
import type { CornerUser } from '#/model/user_base';

const CLUB = 1;
const SHOWN = 10;
const STATUS = { [GroupRole.member]: 'member', [GroupRole.administrator]: 'admin', [GroupRole.owner]: 'owner' };

/** A club, and what the user is to it. Each answer fills in its own part of the page. */
export class ClubInfoState extends Controller {
  /** The first members, their owner before them. */
  members: readonly CornerUser[] = [];
  /** Who opened the page knows little of the club, or something old. */
  details: 'awaited' | 'here' | 'missing' = 'awaited';
  isMember = false;
  role = GroupRole.member;
  isMuted?: boolean;
  newMembers = new BlindNewMemberCount({ count: 0 });

  constructor(readonly club: Group) {
    super();
  }

  get #gid() {
    return this.club.gid ?? 0;
  }

  override onInit() {
    const renew = (gid: number) => void (gid === this.#gid && this.#renew());
    this.listen('club_members_changed', renew);
    this.listen('corner-status-changed', renew);
    this.listen('cancel_new_member_count', () => {
      change(this, () => {
        this.newMembers = new BlindNewMemberCount({ count: 0 });
      });
      this.update();
    });
    void untilDone(this, () => this.#learnWhetherMuted());
    void this.#renew().then(() => {
      if (!this.closed) maidianApi.upload('bar_page_show', 'visit', { status: this.#status });
    });
    void this.#learnNewMembers();
  }

  get #status() {
    return this.isMember ? (STATUS[this.role] ?? 'member') : 'stranger';
  }

  #renew() {
    void untilDone(this, () => this.#learnMembers());
    void untilDone(this, this.load);
    return untilDone(this, () => this.#learnStanding());
  }

  /** False where the server doesn't answer, here and below. */
  readonly load = async () => {
    const isTold = await learnClub(this.club);
    if (isTold || this.details !== 'here') this.details = isTold ? 'here' : 'missing';
    this.update();
    return isTold;
  };

  async #learnMembers() {
    const { errorCode } = await learn(this, groupAction.doGetMemberList(this.#gid, 0, SHOWN, CLUB), (answer) => {
      const members = answer.read(readMembers);
      if (members) this.members = [...members.filter(isOwner), ...members.filter((member) => !isOwner(member))];
    });
    this.update();
    return errorCode === 0;
  }

  async #learnStanding() {
    const standing = await learn(this, standingIn(this.#gid), (standing) => Object.assign(this, standing));
    this.update();
    return !!standing;
  }

  async #learnNewMembers() {
    const take = (count = this.newMembers) => {
      this.newMembers = count;
    };
    await untilTold(this, () => learn(this, newMembersOf(this.#gid), take));
    this.update();
  }

  async #learnWhetherMuted() {
    const told = await learn(this, isClubMuted(this.club), (isMuted = this.isMuted) => {
      this.isMuted = isMuted;
    });
    this.update();
    return told !== undefined;
  }

  readonly mute = async (on: boolean) => {
    const isMuted = await muteClub(this.club, on);
    if (isMuted === undefined) return toastNoAnswer();
    change(this, () => {
      this.isMuted = isMuted;
    });
    this.update();
  };
}

const isOwner = ({ groupRole }: CornerUser) => groupRole === GroupRole.owner;
