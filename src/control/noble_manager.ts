/** The ranks of nobility from knight to king, each one a power of two. */
const nobles = [1, 2, 4, 8, 16, 32];

export const NobleManager = {
  nobles,
  /** The pictures that mark the ranks, in their order. */
  nobleRes: { noble_tag: nobles.map((rank) => `images/noble_tag_${rank}.png`) } as Record<string, string[] | undefined>,
};
