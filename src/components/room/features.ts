// What features show on the pages of rooms, a line for each.
export { renewalViews } from '#/components/card_renewal/renewal_views';
export { entranceViews } from '#/components/entrances/entrance_views';
export { evaluationViews } from '#/components/evaluation/seat_views';
export { fanGroupViews } from '#/components/fan_group/fan_group_views';
export { bannerViews } from '#/components/gift_banners/banner_views';
export { effectViews } from '#/components/gift_effects/effect_views';
export { giftViews } from '#/components/gift_wall/gift_views';
export { applicationViews } from '#/components/mic/application_card';
export { welfareViews } from '#/components/room/welfare_button';
export { stickerViews } from '#/components/stickers/sticker_views';
export { webPageViews } from '#/components/web/room_pages';
export { winChanceViews } from '#/components/win_chance/win_chance_views';
