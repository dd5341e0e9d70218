import type { HomeTab } from '#/control/privacy_global_manager';

/** Which tab to open, and what to open on it. */
export interface TabTarget {
  primary_tab: HomeTab;
  [more: string]: unknown;
}

declare module '#/base/events' {
  interface AppEvents {
    // What the home page listens to: others ask it for one of its tabs.
    /** `showTipInfo` sends the user to those whom he may write to. */
    jump_to_message_tab: { showTipInfo?: boolean };
    jump_to_reward_tab: undefined;
    jump_to_live_dating: undefined;
    select_message_tab: { selectIndex?: string };
    jump_to_index_page_universal: TabTarget;
    /** … or for his profile, to fill it in. */
    jump_to_edit: undefined;
    // … as if the user had tapped them.
    dating_bar_item_click: undefined;
    select_quelvar_tab: undefined;
    jump_to_new_makefriend: undefined;
    bottom_nav_bar_item_tap: string;
    /** The switch for recommendations may have changed. */
    config_global_privacy: undefined;
    event_close_update_dialog: undefined;
    user_change_role_notification: undefined;

    // What it tells its tabs: the user taps the open one twice, …
    'nearby-back-to-top': undefined;
    'dating-back-to-top': undefined;
    'reward-back-to-top': undefined;
    'social-back-to-top': undefined;
    'attention-back-to-top': undefined;
    // … opens one, …
    change_social_tab: undefined;
    first_charge_tip: undefined;
    'fetch-new-dynamic-count': undefined;
    refresh_nearby_status: undefined;
    'refresh-dynamic-force': undefined;
    live_back_to_dating: undefined;
    click_dating: undefined;
    update_attention_data: undefined;
    get_my_balance: undefined;
    'current_user_info.fetch': undefined;
    page_change_appear: undefined;
    // … or is to see something on it.
    select_dynamic_tab: undefined;
    select_social_new_chat_makefriend: undefined;
    jump_to_index_page_universal_secondary: TabTarget;
  }
}
