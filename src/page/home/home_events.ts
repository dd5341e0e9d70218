import type { HomeTab } from '#/control/home_tabs';

/** Which tab to open, and what to open on it. */
interface TabTarget {
  primary_tab: HomeTab;
  [more: string]: unknown;
}

declare module '#/base/events' {
  interface AppEvents {
    // To the home page: open a tab.
    jump_to_reward_tab: undefined;
    jump_to_live_dating: undefined;
    jump_to_index_page_universal: TabTarget;
    /** Opens the editor of the user's profile. */
    jump_to_edit: undefined;
    /** Opens 暖柚 as if the user had tapped it. */
    select_quelvar_tab: undefined;
    /** The switch for recommendations may have changed. */
    config_global_privacy: undefined;
    user_change_role_notification: undefined;

    // To a tab: the user has tapped it twice.
    'nearby-back-to-top': undefined;
    'dating-back-to-top': undefined;
    'reward-back-to-top': undefined;
    'social-back-to-top': undefined;
    'attention-back-to-top': undefined;
    // To a tab: the user has opened it.
    change_social_tab: undefined;
    first_charge_tip: undefined;
    refresh_nearby_status: undefined;
    'refresh-dynamic-force': undefined;
    live_back_to_dating: undefined;
    click_dating: undefined;
    update_attention_data: undefined;
    get_my_balance: undefined;
    'current_user_info.fetch': undefined;
    // To a tab: show this part of it.
    select_dynamic_tab: undefined;
    jump_to_index_page_universal_secondary: TabTarget;
  }
}
