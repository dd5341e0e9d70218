import { type Answers, nothing } from '../answers';

/** What the server sets for a user. */
export const configurationAnswers: Answers = {
  'GET /api/user/profile/getconfig': nothing({
    hideflag: 0,
    show_week_banner: true,
    supervisor_uid_list: [],
    activity_list: [],
    jg_login_enable: 0,
    system_message_room_id: 'system',
    msgconfig: { private_voice_msg_enable: 1, group_voice_msg_enable: 1 },
  }),

  'GET /api/user/profile/duvarur': nothing({
    activity_list: [],
    main_page_group: [],
    close_personal_rec: 0,
    matchmaker_evaluation: { shield: 0 },
    link_pop_window: 1,
    date_card_contact_limit: 3,
    high_value: 0,
    vip_config: { has_bought: 0, preferential_price: 990, is_policy_third_user: 0 },
  }),
};
