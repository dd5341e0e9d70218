const tags = new Map<number, string[]>();

/** By these tags the registry has the free gift of each page of a club's chat. */
export const giftTagManager = {
  createTag(gid: number): string {
    const tag = `${gid}_${Date.now()}`;
    tags.set(gid, [...giftTagManager.getTags(gid), tag]);
    return tag;
  },

  /** Those of closed pages are among them. */
  getTags: (gid: number): readonly string[] => tags.get(gid) ?? [],
};
