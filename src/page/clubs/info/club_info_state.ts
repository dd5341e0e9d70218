import { blindBarAction } from '#/api/blind_bar_action';
import { groupAction } from '#/api/group_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { newMembersOf, standingIn } from '#/features/clubs/club_facts';
import { isClubMuted, muteClub } from '#/features/clubs/club_settings';
import { readMembers } from '#/features/clubs/group_members';
import { BlindNewMemberCount, Group, GroupRole } from '#/model/group';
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
  isMuted = true;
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
    this.listen('cancel_new_member_count', () => this.#countNewMembers(new BlindNewMemberCount({ count: 0 })));
    void this.#learnWhetherMuted();
    void this.#renew().then(() => {
      if (!this.closed) maidianApi.upload('bar_page_show', 'visit', { status: this.#status });
    });
    void this.#learnNewMembers();
  }

  get #status() {
    return this.isMember ? (STATUS[this.role] ?? 'member') : 'stranger';
  }

  #renew() {
    void this.#learnMembers();
    void this.load();
    return this.#learnStanding();
  }

  readonly load = async () => {
    const answer = await this.whileOpen(blindBarAction.getBlindBarInfo(this.#gid));
    if (!answer) return;
    const newer = answer.read((about) => Group.fromJson(about));
    if (newer?.gid) Object.assign(this.club, newer);
    if (newer?.gid || this.details !== 'here') this.details = newer?.gid ? 'here' : 'missing';
    this.update();
  };

  async #learnMembers() {
    const answer = await this.whileOpen(groupAction.doGetMemberList(this.#gid, 0, SHOWN, CLUB));
    const members = answer?.read(readMembers);
    if (!members) return;
    const isOwner = ({ groupRole }: CornerUser) => groupRole === GroupRole.owner;
    this.members = [...members.filter(isOwner), ...members.filter((member) => !isOwner(member))];
    this.update();
  }

  async #learnStanding() {
    const standing = await this.whileOpen(standingIn(this.#gid));
    if (standing) Object.assign(this, standing);
    this.update();
  }

  async #learnNewMembers() {
    const count = await this.whileOpen(newMembersOf(this.#gid));
    if (count) this.#countNewMembers(count);
  }

  #countNewMembers(count: BlindNewMemberCount) {
    this.newMembers = count;
    this.update();
  }

  async #learnWhetherMuted() {
    this.#setMuted(await this.whileOpen(isClubMuted(this.club)));
  }

  readonly mute = async (isMuted: boolean) => this.#setMuted(await this.whileOpen(muteClub(this.club, isMuted)));

  #setMuted(isMuted: boolean | undefined) {
    this.isMuted = isMuted ?? this.isMuted;
    this.update();
  }
}
