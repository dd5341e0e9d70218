// What features show on the pages of rooms, a line for each.
export { evaluationViews } from '#/components/evaluation/seat_views';
export { fanGroupViews } from '#/components/fan_group/fan_group_views';
export { bannerViews } from '#/components/gift_banners/banner_views';
export { effectViews } from '#/components/gift_effects/effect_views';
export { giftViews } from '#/components/gift_wall/gift_views';
export { applicationViews } from '#/components/mic/application_card';
export { welfareViews } from '#/components/room/welfare_button';
