/*
 * Fetches a list of users page by page through a function that the caller passes in, and turns the
 * raw rows into objects of the caller's class.
 */
import type { ApiResponse } from '#/api/api_common';
import type { ClassOf } from '#/base/record';
import { PagedRows } from '#/control/paged_rows';
import type { UserBase } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

const PAGE = 20;

/** A list of members or matchmakers. Pages count from 1, and the last one isn't full. */
export class VipPages<T extends UserBase> extends PagedRows<T> {
  constructor(
    readonly ask: (page: number) => Promise<ApiResponse>,
    readonly row: ClassOf<T>,
  ) {
    super();
  }

  protected override idOf = ({ uid }: T) => uid;

  protected override async load(page = 1) {
    const answer = await this.ask(page);
    const rows = answer.read(({ list }) => (Array.isArray(list) ? list : []));
    if (!rows) return answer;
    // Counts the raw rows, not the items made from them: 20 rows on page 1 lead to page 2, while
    // 19 or none end the list.
    return { items: readEach(rows, this.row), next: rows.length >= PAGE ? page + 1 : undefined };
  }
}
