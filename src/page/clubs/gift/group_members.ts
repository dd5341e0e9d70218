import type { Page } from '#/control/paged_rows';
import { GroupMembers } from '#/features/clubs/group_members';
import { isMe } from '#/model/dadavav';
import type { Group } from '#/model/group';
import { NO_PROFESSION } from '#/model/profile';
import type { CornerUser } from '#/model/user_base';
import { ageText, getPlaceInView } from '#/utils/user_texts';

const CHAT_GROUP = 0;

/** The members of a group except the user. Hosts of rooms come first, the last of them on top. */
export class GiftReceivers extends GroupMembers {
  constructor(group: Group) {
    super(group, CHAT_GROUP);
  }

  protected override took({ items }: Page<CornerUser, number>) {
    const hosts = items.filter(({ role }) => role === 1).reverse();
    this.arrange((members) =>
      [...hosts, ...members.filter((member) => !hosts.includes(member))].filter(({ uid }) => !isMe(uid)),
    );
  }
}

/** "28岁 | 广东 | 170cm | 本科". */
export function briefOf({ age, location, height, education, profession }: CornerUser): string {
  const parts = [
    ageText(age),
    location && getPlaceInView(location),
    height > 0 && `${height}cm`,
    education,
    profession !== NO_PROFESSION && profession,
  ];
  return parts.filter(Boolean).join(' | ');
}
