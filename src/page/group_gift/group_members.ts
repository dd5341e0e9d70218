import { GroupMembers } from '#/control/clubs/group_members';
import type { Group } from '#/model/group';
import type { CornerUser } from '#/model/user_base';
import { getPlaceInView } from '#/utils/user_texts';

const CHAT_GROUP = 0;

/** The members of a group, those who run rooms first. */
export class GiftReceivers extends GroupMembers {
  constructor(group: Group) {
    super(group, CHAT_GROUP);
  }

  protected override arranged(members: readonly CornerUser[]) {
    const isHost = ({ role }: CornerUser) => role === 1;
    return [...members.filter(isHost), ...members.filter((member) => !isHost(member))];
  }
}

const NO_PROFESSION = 'Ta好像忘记写职业了';

/** "28岁 | 广东 | 170cm | 本科". Whoever looks for somebody in a certain place reads the city. */
export function briefOf({ age, location, height, education, profession }: CornerUser): string {
  const parts = [
    age > 0 && age !== 999 && `${age}岁`,
    location && getPlaceInView(location),
    height > 0 && `${height}cm`,
    education,
    profession !== NO_PROFESSION && profession,
  ];
  return parts.filter(Boolean).join(' | ');
}
