import type { Json } from '#/base/record';
import { click, visit } from './event';

const about = (place: Json) => place;

export const trackSayLoveHeart = click('match_process_heart_click', about);
export const trackSayLovePop = visit('match_process_room_pop_up', about);
export const trackSayLoveGift = click('match_process_send_gift_click', about);
export const trackSayLoveBlessing = click('match_process_blessing_gift_click', about);
