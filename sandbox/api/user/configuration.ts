import { BAG, isNewMan } from '../../world/newcomer_gifts';
import { FIRST_MONTH } from '../../world/vip_shop';
import { type Answers, always } from '../answers';

const pendant = {
  title: '心动周',
  pic_url: '/sandbox/icon/heart-on-fire.png',
  jump_url: '/sandbox/web/heart_week',
  height: 480,
  room_type_list: ['LIVE', 'SEVENROOM', 'SEVENFRIEND', 'VOICE', 'ANGEL', 'ROOMCHAT'],
};
/** Women find it in live rooms, by this title. */
const loveFund = { title: 'female', jump_url: '/sandbox/web/love-fund', height: 480 };
const truth = {
  title: '真心话',
  pic_url: '/sandbox/icon/love-letter.png',
  jump_url: '/sandbox/web/truth',
  height: 400,
};
const omen = {
  title: '缘分签',
  pic_url: '/sandbox/icon/fortune-cookie.png',
  jump_type: 1,
  jump_url: '/sandbox/poster/omen.png',
};
const bag = { title: BAG, pic_url: '/sandbox/icon/money-bag.png', jump_type: 2 };
const pendants: Record<number, object[]> = {
  0: [truth],
  1: [pendant],
  2: [pendant, omen],
  3: [pendant],
  9: [truth],
  10: [pendant],
};
const item = (name: string, icon: string, page: string) => ({
  name,
  icon: `/sandbox/icon/${icon}.png`,
  jump_url: `/sandbox/web/${page}`,
});

/** Settings for a user, and for the rooms that the user enters. */
export const configurationAnswers: Answers = {
  'GET /api/user/profile/getconfig': always({
    hideflag: 0,
    show_week_banner: true,
    supervisor_uid_list: [],
    activity_list: [],
    jg_login_enable: 0,
    system_message_room_id: 'system',
    msgconfig: { private_voice_msg_enable: 1, group_voice_msg_enable: 1 },
  }),

  /** Turns personalised recommendations on or off. */
  'POST /api/user/profile/set_config': ({ me, params }) => {
    me.close_personal_rec = params.int('close_personal_rec');
  },

  'GET /api/user/profile/duvarur': ({ me, world }) => ({
    activity_list: [pendant, ...(me.gender === 1 ? [loveFund] : [])],
    main_page_group: [[item('心动周', 'heart-on-fire', 'heart_week')], [], [item('防骗指南', 'shield', 'fraud')]],
    close_personal_rec: me.close_personal_rec ?? 0,
    matchmaker_evaluation: { shield: 0 },
    link_pop_window: 1,
    private_auto_invite_config: { female: [callEvery(30)], male: [callEvery(30)] },
    date_card_contact_limit: 3,
    high_value: 0,
    vip_config: {
      has_bought: Number(world.vipShop.buyers.has(me.id)),
      preferential_price: FIRST_MONTH.price,
      is_policy_third_user: 0,
    },
  }),

  /** By the number of the page: `PendantsAt`. */
  'POST /api/config/widgets': ({ me, params, world }) => {
    const pos = params.int('pos');
    const hasBag = pos === 3 && isNewMan(me) && !world.newcomerGifts.bagsBought.has(me.id);
    return { list: [...(hasBag ? [bag] : []), ...(pendants[pos] ?? [])] };
  },
  'GET /api/gift/play/wishbox/burst_pendant': ({ world }) => world.burstLamps.shown,
};

/** In seconds, however many people listen. */
const callEvery = (frequency: number) => ({ min: 0, max: 9999, frequency });
