import { blindBarAction } from '#/api/blind_bar_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { Act } from '#/control/act';
import { type Page, PagedRows } from '#/control/paged_rows';
import { readMembers } from '#/features/clubs/group_members';
import type { Group } from '#/model/group';
import type { CornerUser } from '#/model/user_base';
import { showToastWidget } from '#/utils/toast/toast_util';

export enum Decision {
  agree = 1,
  refuse,
}

/** Who wants to join a club. */
export class Applications extends PagedRows<CornerUser, 'later'> {
  /** By the applicant's id, or `all` for everybody who is shown. */
  readonly deciding = this.own(
    new Act((to: number | 'all', decision: Decision, uids: readonly number[]) => this.#send(to, decision, uids), {
      to: (to) => to,
    }),
  );

  constructor(readonly club: Group) {
    super();
  }

  /** Answered applications leave the server's list, too: the next page begins after those that are still shown. */
  protected async load(from?: 'later') {
    const answer = await blindBarAction.getMemberRequestList(this.club.gid ?? 0, from ? this.rows.length : 0);
    const page = answer.read(
      ({ list, has_more }): Page<CornerUser, 'later'> => ({
        items: readMembers(list),
        next: has_more === 1 ? 'later' : undefined,
      }),
    );
    return page ?? answer;
  }

  protected override idOf({ uid }: CornerUser) {
    return uid;
  }

  readonly decide = ({ uid = 0 }: CornerUser, decision: Decision) => void this.deciding.run(uid, decision, [uid]);

  readonly agreeToAll = () => {
    const all = this.rows.map(({ uid = 0 }) => uid);
    if (all.length) void this.deciding.run('all', Decision.agree, all);
  };

  async #send(to: number | 'all', decision: Decision, uids: readonly number[]) {
    const { gid, owner } = this.club;
    if (!gid || !owner?.uid) return showToastWidget('没有申请的新成员');
    const answer = await blindBarAction.updateApply(gid, decision, owner.uid, uids);
    if (answer.errorCode === 0) {
      if (to === 'all') void this.refresh();
      else this.drop(to);
      showToastWidget('操作成功');
    } else toastFailure(answer);
    const event = decision === Decision.agree ? 'newmember_click_agree' : 'newmember_click_refuse';
    maidianApi.upload(event, 'visit', { uid: `[${uids.join(', ')}]` });
  }
}
