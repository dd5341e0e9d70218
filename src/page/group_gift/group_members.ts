import { groupAction } from '#/api/group_action';
import { type Page, PagedRows } from '#/control/paged_rows';
import { Dadavav } from '#/model/dadavav';
import type { Group } from '#/model/group';
import { CornerUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';
import { getProvince } from '#/utils/user_texts';

const PAGE = 50;
const CHAT_GROUP = 0;

/** The members of a group, those who run rooms first. The group's own list follows. */
export class GroupMembers extends PagedRows<CornerUser> {
  constructor(readonly group: Group) {
    super();
  }

  protected async load(start = 0) {
    const answer = await groupAction.doGetMemberList(this.group.gid ?? 0, start, PAGE, CHAT_GROUP);
    const next = answer.json.has_more === 1 ? start + PAGE : undefined;
    const page = answer.read((list): Page<CornerUser, number> => {
      const members = readEach(list, CornerUser).filter(({ uid = 0 }) => uid > 0);
      return { items: members, next };
    });
    return page ?? answer;
  }

  protected override idOf({ uid }: CornerUser) {
    return uid;
  }

  protected override took() {
    const isHost = ({ role }: CornerUser) => role === 1;
    this.rows = [...this.rows.filter(isHost), ...this.rows.filter((member) => !isHost(member))];
    this.group.setMemberList(this.rows);
  }
}

const NO_PROFESSION = 'Ta好像忘记写职业了';

/** "28岁 | 广东 | 170cm | 本科". Whoever looks for somebody in a certain place reads the city. */
export function briefOf({ age, location, height, education, profession }: CornerUser): string {
  const wanted = Dadavav.instance.currentLogonUser?.friendLocations ?? '';
  const isAnywhere = !wanted || wanted === '不限';
  const parts = [
    age > 0 && age !== 999 && `${age}岁`,
    location && (isAnywhere ? getProvince(location) : (location.split('·')[1] ?? location)),
    height > 0 && `${height}cm`,
    education,
    profession !== NO_PROFESSION && profession,
  ];
  return parts.filter(Boolean).join(' | ');
}
