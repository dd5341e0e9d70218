import { groupAction } from '#/api/group_action';
import { maidianApi } from '#/api/maidian';
import { announce, toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { untilDone, untilTold } from '#/control/until_told';
import { handleConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { loadClub, newMemberCountOf, standingIn } from '#/features/clubs/club_facts';
import { readMembers } from '#/features/clubs/group_members';
import { openSocialPage } from '#/features/conversations/social_pages';
import { Dadavav } from '#/model/dadavav';
import { type Group, GroupRole } from '#/model/group';
import type { CornerUser } from '#/model/user_base';
import { imClient } from '#/platform/im/im_client';
import { setNewMemberCountTime } from '#/utils/prefs/social';

const CLUB = 1;
const SHOWN = 10;
/** The message service's type of group conversations, and its status for muted ones. */
const GROUP = 3;
const MUTED = 0;
const STATUS: Record<number, string | undefined> = { [GroupRole.administrator]: 'admin', [GroupRole.owner]: 'owner' };

/** A club, and what the user is to it. Each answer fills in its own part of the page. */
export class ClubInfoState extends Controller {
  /** The club's record is up to date. What opened the page may have known little of it. */
  isLoaded = false;
  /** The first members, the owner before the others. */
  members: readonly CornerUser[] = [];
  /** Undefined until the server has told, as `isMuted`. */
  isMember?: boolean;
  role = GroupRole.member;
  isMuted?: boolean;
  newMemberCount = 0;

  constructor(readonly club: Group) {
    super();
  }

  get #gid() {
    return this.club.gid ?? 0;
  }

  override onInit() {
    void this.#loadClub();
    void this.#loadMembers();
    void this.#loadStanding();
    void this.#loadWhetherMuted();
    void this.#loadNewMemberCount();
  }

  async #loadClub() {
    await untilDone(this, () => loadClub(this.club));
    this.isLoaded = true;
    this.update();
  }

  async #loadMembers() {
    const members = await untilTold(this, async () =>
      (await groupAction.doGetMemberList(this.#gid, 0, SHOWN, CLUB)).read(readMembers),
    );
    if (!members) return;
    this.members = [...members.filter(isOwner), ...members.filter((member) => !isOwner(member))];
    this.update();
  }

  async #loadStanding() {
    const standing = await untilTold(this, () => standingIn(this.#gid));
    if (!standing) return;
    Object.assign(this, standing);
    this.update();
    const status = this.isMember ? (STATUS[this.role] ?? 'member') : 'stranger';
    maidianApi.upload('bar_page_show', 'visit', { status });
  }

  async #loadWhetherMuted() {
    this.isMuted = await untilTold(this, async () => {
      const { code, status } = await imClient.getNotificationStatus(GROUP, String(this.#gid));
      return code ? undefined : status === MUTED;
    });
    this.update();
  }

  async #loadNewMemberCount() {
    this.newMemberCount = (await untilTold(this, () => newMemberCountOf(this.#gid))) ?? 0;
    this.update();
  }

  readonly mute = async (on: boolean) => {
    const { code, status } = await imClient.setNotificationStatus(GROUP, String(this.#gid), on);
    if (code) return toastNoAnswer();
    this.isMuted = status === MUTED;
    handleConversationNotificationBlocked(keyOf(GROUP, this.#gid), this.isMuted);
    this.update();
  };

  /** From then on only later applications are counted as new. */
  readonly openApplications = () => {
    if (this.newMemberCount > 0) {
      announce('cancel_new_member_count');
      setNewMemberCountTime(Dadavav.instance.getServerTimestampInSeconds());
      this.newMemberCount = 0;
      this.update();
    }
    openSocialPage('/blind_date_bar/member_manager', { group: this.club });
  };
}

const isOwner = ({ groupRole }: CornerUser) => groupRole === GroupRole.owner;
