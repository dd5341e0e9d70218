/** The ranks of nobility from knight to king, each one a power of two. */
const nobles = [1, 2, 4, 8, 16, 32];

export const NobleManager = {
  nobles,
  /** The pictures that mark the ranks, in their order. */
  nobleRes: {
    noble_tag: nobles.map((rank) => `images/noble_tag_${rank}.png`),
    noble_icon: nobles.map((rank) => `images/noble_icon_${rank}.png`),
    noble_userinfo_card_contentbg: nobles.map((rank) => (rank > 2 ? `images/noble_card_ground_${rank}.png` : '')),
  } as Record<string, string[] | undefined>,
};
