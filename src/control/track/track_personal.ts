import { action, click, keys, visit } from './event';

// The user's own tab, and the editors of profile and partner conditions.
export const trackPersonalClickHead = click('personal_click_head');
export const trackPersonalClickData = click('personal_click_data');
export const trackPersonalClickSetting = click('personal_clcik_setting');
export const trackPersonalClickTask = click('personal_click_task');
export const trackPersonalClickFeed = click('personal_click_feed');
export const trackPersonalClickNoble = click('personal_click_noble');
export const trackPersonalClickShare = click('personal_click_share');
export const trackPersonalClickCondition = click('personal_click_condition');
export const trackPersonalClickVip = click('personal_click_vip');
export const trackPersonalClickPromote = click('personal_click_promote');
export const trackPersonalClickLevel = click('personal_click_level');
export const trackPersonalClickMaster = click('personal_click_master');
export const trackPersonalClickHnCenter = click('personal_click_hncenter');
export const trackPersonalClickAuthentication = click('personal_click_authentication');
export const trackPersonalClickBalance = click('personal_click_balance');
export const trackPersonalClickWallet = click('personal_click_wallet');
export const trackConditionShow = visit('condition_show');
export const trackConditionClickConfirm = click('condition_click_confirm');
export const trackDataClickConfirm = click('data_click_confirm');

/** A guest's rating of a matchmaker: good or bad, and the chosen labels. */
const evaluation = keys('user_id', 'matchmaker_id', 'first_evaluation', 'second_evaluation');

export const trackPopupEvaluation = click('popup_evaluation');
export const trackActiveEvaluationClick = click('active_evaluation_click');
export const trackEvaluationClose = click('click_evaluation_close');
/** `active` if the guest rates on the mic, `popup` anywhere else. */
export const trackPopupEvaluationSubmit = click('popup_evaluation_submit', evaluation);
export const trackActiveEvaluationSubmit = action('active_evaluation_submit', evaluation);

export const trackLevelUpShow = visit('level_up_show');
export const trackHotPushSelfTermination = action('self_termination');
export const trackHotPushOthersTermination = action('others_termination');

const entrance = (enter: string) => ({ enter });

// The server knows this key with the blank at its end.
export const trackTaskShow = click('task_show', () => ({ 'enter ': 'myself' }));
export const trackNewBagShow = click('newbag_show', entrance);
export const trackNewBagClick = click('newbag_click', (roomType: string | undefined) => ({ room_type: roomType }));
export const trackNewBagClickRecharge = click('newbag_click_recharge', entrance);

const activity = ({ imageUrl, jumpUri }: { imageUrl: string; jumpUri: string }) => ({
  image_url: imageUrl,
  jump_uri: jumpUri,
});

/** An activity of which the server tells with a picture. */
export const trackCommonActivityAlertOpen = visit('common_activity_pop_show', activity);
export const trackCommonActivityAlertClick = visit('common_activity_pop_click', activity);
export const trackCommonActivityAlertClose = visit('common_activity_pop_close', activity);
