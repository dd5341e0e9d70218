import type { UserInfo } from '#/model/user';
import { heOrShe } from '#/utils/user_texts';

/** The other's age lies in the range that the user has wished for. */
function showFriendAgesTag({ age }: UserInfo, { friendAges }: UserInfo): boolean {
  const [from, to] = (friendAges.split('周岁')[0] ?? '').split('-').map(Number.parseFloat);
  return from !== undefined && to !== undefined && from <= age && age <= to;
}

/** Both live in the same province. */
function showNearbyTag(other: UserInfo, me: UserInfo): boolean {
  const [theirs, mine] = [other, me].map(({ location }) => location.split('·')[0]);
  return !!theirs && theirs === mine;
}

/** Reasons why the two suit each other, at least one. */
export function matchTags(other: UserInfo, me: UserInfo): string[] {
  const tags = [
    ...(showFriendAgesTag(other, me) ? ['你们年龄合适'] : []),
    ...(showNearbyTag(other, me) ? [`${heOrShe(other)}离你很近`] : []),
  ];
  return tags.length ? tags : ['你们年龄很合适哦'];
}
