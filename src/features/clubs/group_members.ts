/*
 * Loads the members of a group or club in pages of 50 and turns the server's entries into
 * `CornerUser` rows, known by their `uid`.
 */
import { groupAction } from '#/api/group_action';
import { type Page, PagedRows } from '#/control/paged_rows';
import type { Group } from '#/model/group';
import { CornerUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

const PAGE = 50;

/** The members of a chat group (0) or a club (1). */
export class GroupMembers extends PagedRows<CornerUser> {
  constructor(
    readonly group: Group,
    readonly groupType: 0 | 1,
  ) {
    super();
  }

  protected async load(start = 0) {
    const answer = await groupAction.doGetMemberList(this.group.gid ?? 0, start, PAGE, this.groupType);
    // Offsets go 0, 50, 100 as long as `has_more` is 1. Without a `next`, the list ends.
    const next = answer.json.has_more === 1 ? start + PAGE : undefined;
    const page = answer.read((list): Page<CornerUser, number> => ({ items: readMembers(list), next }));
    // If the list can't be read, the answer itself goes back in place of a page.
    return page ?? answer;
  }

  protected override idOf({ uid }: CornerUser) {
    return uid;
  }
}

export const readMembers = (list: unknown) => readEach(list, CornerUser);
