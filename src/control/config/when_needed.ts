import { every, flat, int, isMap, type Json, nested, record, text } from '#/base/record';
import { LiveDatingStatusModel } from '#/model/dating_hall';
import { GiftModel } from '#/model/gift';
import { readEach } from '#/utils/read_each';
import { entry, KEPT, whenOn, whole } from './setting';

/** Loaded by the pages that need it, with `refresh`. */
export const whenNeeded = {
  /** Kinds of rooms that can be opened. */
  live_room_status: { liveDatingStatus: flat(nested(() => LiveDatingStatusModel)) },
  /** "call_max_time", "female_min_hang_duration" and "male_min_hang_duration", in seconds. */
  company_room_config_key: { liveOneCallConfigMap: whole },
  /** What explains song requests, and how many songs a singer's list holds. */
  live_room_choose_song_key: { chooseSongConfig: entry((told) => ChooseSongConfig.fromJson(told), undefined) },
  /** "angel_icon_list" and "angel_rank_list_tips". */
  angel_room_optimize_config_key: { angelRoomOptimizeConfigMap: whole },
  /** Effects of angel rooms, by name. */
  angel_room_enhance_effect: { angelRoomEffectResMap: entry(giftsByName, {}) },
  /** A matchmaker's greetings to the men and women that the server proposes. */
  sayhello_batch_sayhi_words: {
    sayHiMaleWordList: whenOn('male_word_list', every(text(''), [])),
    sayHiFemaleWordList: whenOn('female_word_list', every(text(''), [])),
  },
  /** The rules of paid greetings, and the texts shown while the server assigns no more people. */
  sayhi_new_activity_tips_key: { paidGreetingTexts: entry(textsOfGreetings, undefined) },
};

/** An entry that lacks one of them changes nothing. */
function textsOfGreetings({ activity_tips: tips, cd_tips_str, max_tips_str }: Json): GreetingTexts | undefined {
  const rules = isMap(tips) && Array.isArray(tips.data) ? readEach(tips.data, GreetingRule) : undefined;
  if (!rules || typeof cd_tips_str !== 'string' || typeof max_tips_str !== 'string') return KEPT;
  return { rules, coolDown: cd_tips_str, limit: max_tips_str };
}

const MANY = 65_535;

export class ChooseSongConfig extends record({
  /** Addresses of pictures. */
  requestMusicRoomIntroduce: text(''),
  requestMusicRoomInsertIntroduce: text(''),
  setSongLimitNum: int(MANY),
  /** In characters. */
  setSongNameLimitNum: int(MANY),
}) {}

class GreetingRule extends record({ title: text(''), content: text('') }) {}

export interface GreetingTexts {
  rules: readonly GreetingRule[];
  coolDown: string;
  limit: string;
}

function giftsByName(told: object): Record<string, GiftModel> {
  const gifts = Object.entries(told).filter(([, gift]) => isMap(gift));
  return Object.fromEntries(gifts.map(([name, gift]) => [name, GiftModel.fromJson(gift)]));
}
