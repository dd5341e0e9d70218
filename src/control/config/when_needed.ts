import { flat, isMap, nested } from '#/base/record';
import { LiveDatingStatusModel } from '#/model/dating_hall';
import { GiftModel } from '#/model/gift';
import { entry, whole } from './setting';

/** What a page asks for when it needs it, with `refresh`. */
export const whenNeeded = {
  /** Kinds of rooms that can be opened. */
  live_room_status: { liveDatingStatus: flat(nested(() => LiveDatingStatusModel)) },
  /** "call_max_time", "female_min_hang_duration" and "male_min_hang_duration", in seconds. */
  company_room_config_key: { liveOneCallConfigMap: whole },
  /** "angel_icon_list" and "angel_rank_list_tips". */
  angel_room_optimize_config_key: { angelRoomOptimizeConfigMap: whole },
  /** Effects of angel rooms, by name. */
  angel_room_enhance_effect: { angelRoomEffectResMap: entry(giftsByName, {}) },
};

function giftsByName(told: object): Record<string, GiftModel> {
  const gifts = Object.entries(told).filter(([, gift]) => isMap(gift));
  return Object.fromEntries(gifts.map(([name, gift]) => [name, GiftModel.fromJson(gift)]));
}
