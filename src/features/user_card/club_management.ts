import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { standingIn } from '#/features/clubs/club_facts';
import { removeMember, setRole } from '#/features/clubs/manage_members';
import { GroupRole } from '#/model/group';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Management, type ManagementChoice } from './management';

/** In minutes. The muted member reads the text. */
const TERMS = { '10分钟': 10, '1小时': 60, '12小时': 720, '1天': 1440 };

/** In the chat of a club: its owner manages everybody, administrators mute ordinary members. */
export class ClubManagement extends Management {
  myRoleInCorner = GroupRole.member;
  userRoleInCorner = GroupRole.member;
  forbidUserList: readonly number[] = [];

  readonly #silence = this.own(new Act(() => this.#askForHowLong()));
  readonly #letSpeak = this.own(new Act(() => this.#endSilence()));
  readonly #remove = this.own(new Act(() => this.#throwOut()));
  readonly #appoint = this.own(new Act(() => this.#changeRole()));

  get choices(): readonly ManagementChoice[] {
    const { myRoleInCorner: mine, userRoleInCorner: role, card } = this;
    if (card.isOwn || mine <= role) return [];
    const isSilent = this.forbidUserList.includes(card.userInfo.id);
    const speech = isSilent
      ? { title: '取消禁言', isUndo: true, act: this.#letSpeak }
      : { title: '禁言', act: this.#silence };
    if (mine !== GroupRole.owner) return [speech];
    const isAdministrator = role === GroupRole.administrator;
    return [
      speech,
      { title: '踢出本吧', act: this.#remove },
      { title: isAdministrator ? '取消管理员' : '设为管理员', isUndo: isAdministrator, act: this.#appoint },
    ];
  }

  override async onInit() {
    const { groupId, userInfo, isOwn } = this.card;
    if (isOwn) return;
    const [mine, theirs, silenced] = await Promise.all([
      standingIn(groupId),
      standingIn(groupId, userInfo.id),
      silencedIn(groupId),
    ]);
    this.myRoleInCorner = mine?.role ?? GroupRole.member;
    this.userRoleInCorner = theirs?.role ?? GroupRole.member;
    this.forbidUserList = silenced ?? [];
    this.update();
  }

  async #askForHowLong() {
    const items = Object.entries(TERMS).map(([title, minutes]) => ({
      title,
      callback: (choice: Route) => void this.#forbid(minutes, title, choice),
    }));
    await showBottomPop({ title: '禁言', tips: '将禁止此用户在相亲吧内发言', items });
  }

  /** After a failure the sheet stays, to try another term. */
  async #forbid(minutes: number, title: string, choice: Route) {
    if (!(await this.#gag('add', minutes, title))) return;
    showToastWidget('禁言成功');
    nav.remove(choice);
    nav.remove(this.card.route);
  }

  async #endSilence() {
    if (!(await this.#gag('remove', 0, ''))) return;
    showToastWidget('操作成功');
    nav.remove(this.card.route);
  }

  async #gag(op: 'add' | 'remove', minutes: number, message: string): Promise<boolean> {
    const { groupId, userInfo } = this.card;
    const { errorCode, errorMsg = '' } = await cornerAction.doForbidInCorner(
      userInfo.id,
      op,
      minutes,
      groupId,
      message,
    );
    const what = op === 'add' ? 'forbid' : 'cancel forbid';
    Logger.info(`corner ${what} user: ${userInfo.id} ${errorCode ? `fail, errorCode: ${errorCode}` : 'succeed'}`);
    if (errorCode) showToastWidget(`${op === 'add' ? '禁言失败' : '取消禁言失败'}，${errorMsg}`);
    return errorCode === 0;
  }

  async #throwOut() {
    const question = { content: '确认将此用户踢出相亲吧', confirmText: '确认', destructive: true };
    if (!(await showConfirmDialog(question))) return;
    const { groupId, userInfo, route } = this.card;
    if (await removeMember(groupId, userInfo)) nav.remove(route);
  }

  async #changeRole() {
    const { groupId, userInfo } = this.card;
    const isDismissed = this.userRoleInCorner === GroupRole.administrator;
    const role = isDismissed ? GroupRole.member : GroupRole.administrator;
    if (!(await setRole(groupId, userInfo, role))) return;
    showToastWidget(isDismissed ? '取消管理员成功' : '设置管理员成功');
    this.userRoleInCorner = role;
    this.update();
  }
}

async function silencedIn(club: number): Promise<readonly number[] | undefined> {
  const answer = await groupAction.getForbidList(club);
  return answer.read(({ list }) => (Array.isArray(list) ? list.map((one) => Number(one?.uid)) : []));
}
