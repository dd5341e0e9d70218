import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { isMap, type Json } from '#/base/record';

/** The ranks of nobility from knight to king, each one a power of two. */
const nobles = [1, 2, 4, 8, 16, 32];
const names = ['骑士', '子爵', '伯爵', '侯爵', '公爵', '国王'];

const ofEach = (picture: string) => nobles.map((rank) => `images/${picture}_${rank}.png`);

/** The pictures of the ranks and of the privileges, each in their order. */
const builtIn = {
  noble_tag: ofEach('noble_tag'),
  noble_icon: ofEach('noble_icon'),
  /** Backgrounds for user cards. The two lowest ranks have none. */
  noble_userinfo_card_contentbg: ofEach('noble_card_ground').fill('', 0, 2),
  noble_userinfo_card_topbg: ofEach('noble_card_wings').fill('', 0, 2),
  privilege_icon: Array.from({ length: 11 }, (_, i) => `images/noble_privilege_${i + 1}.png`),
};

export const NobleManager = {
  NobleEarl: 4,
  NobleMarquis: 8,
  NobleDuke: 16,
  NobleKing: 32,

  /** The pictures in use: the app's own, or the server's. */
  nobleRes: builtIn as Json,

  async getNobleRes() {
    const [told] = entriesOf(await ztAction.doGetDynConfigByKey('noble_resource'));
    if (isMap(told?.data)) NobleManager.nobleRes = told.data;
  },

  /** All pictures of one kind. The app's own stand in for kinds that the server leaves out. */
  pictures(kind: keyof typeof builtIn): readonly string[] {
    const told = NobleManager.nobleRes[kind];
    return Array.isArray(told) ? told.map((address) => String(address ?? '')) : builtIn[kind];
  },

  /** Nothing for users without a rank. */
  pictureOf(kind: Exclude<keyof typeof builtIn, 'privilege_icon'>, noble = 0): string | undefined {
    return NobleManager.pictures(kind)[nobles.indexOf(noble)];
  },
};

export const getNobliLevelName = (noble: number): string | undefined => names[nobles.indexOf(noble)];
