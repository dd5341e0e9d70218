import { GroupMembers } from '#/features/clubs/group_members';
import { isMe } from '#/model/dadavav';
import type { Group } from '#/model/group';
import type { CornerUser } from '#/model/user_base';
import { ageText, getPlaceInView } from '#/utils/user_texts';

const CHAT_GROUP = 0;

/** The members of a group but for the user himself. Those who run rooms come first, the last of them on top. */
export class GiftReceivers extends GroupMembers {
  constructor(group: Group) {
    super(group, CHAT_GROUP);
  }

  protected override arranged(members: readonly CornerUser[], fresh: readonly CornerUser[]) {
    const hosts = fresh.filter(({ role }) => role === 1).reverse();
    return [...hosts, ...members.filter((member) => !hosts.includes(member))].filter(({ uid }) => !isMe(uid));
  }
}

const NO_PROFESSION = 'Ta好像忘记写职业了';

/** "28岁 | 广东 | 170cm | 本科". Whoever looks for somebody in a certain place reads the city. */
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
