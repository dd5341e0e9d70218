import { Dadavav } from '#/model/dadavav';

const tags = new Map<number, string[]>();

/**
 * Each page of a club's chat keeps its free gift in the registry, under a tag of its own. By these tags whoever hears of
 * a new free gift finds them all.
 */
export const giftTagManager = {
  createTag(groupId: number): string {
    const own = giftTagManager.getTags(groupId);
    let time = Dadavav.instance.getServerTimestampInMilliseconds();
    while (own.includes(`${groupId}_${time}`)) time++;
    const tag = `${groupId}_${time}`;
    tags.set(groupId, [...own, tag]);
    return tag;
  },

  getTags: (groupId: number): readonly string[] => tags.get(groupId) ?? [],
};
