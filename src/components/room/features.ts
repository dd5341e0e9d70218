// What features show on the pages of rooms, a line for each.
export { renewalViews } from '#/components/card_renewal/renewal_views';
export { entranceViews } from '#/components/entrances/entrance_views';
export { durationTaskViews } from '#/components/entries/duration_task';
export { lotteryViews } from '#/components/entries/recharge_lottery';
export { shareViews } from '#/components/entries/share_room';
export { welfareViews } from '#/components/entries/welfare_center';
export { evaluationViews } from '#/components/evaluation/seat_views';
export { fanGroupViews } from '#/components/fan_group/fan_group_views';
export { bannerViews } from '#/components/gift_banners/banner_views';
export { effectViews } from '#/components/gift_effects/effect_views';
export { giftViews } from '#/components/gift_wall/gift_views';
export { rankViews } from '#/components/host_ranks/rank_views';
export { applicationViews } from '#/components/mic/application_card';
export { stickerViews } from '#/components/stickers/sticker_views';
export { webPageViews } from '#/components/web/room_pages';
export { winChanceViews } from '#/components/win_chance/win_chance_views';
export { wishViews } from '#/components/wishes/wish_views';
