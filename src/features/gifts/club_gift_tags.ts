const tags = new Map<number, string[]>();

/** The registry holds the free gift of each open page of a club's chat under one of these tags. */
export const giftTagManager = {
  createTag(gid: number): string {
    const tag = `${gid}_${Date.now()}`;
    tags.set(gid, [...giftTagManager.getTags(gid), tag]);
    return tag;
  },

  /** Also the tags of pages that have closed. */
  getTags: (gid: number): readonly string[] => tags.get(gid) ?? [],
};
