import type { Json } from '#/base/record';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { click, me } from './event';

/** A prompt as a viewer of a room sees it. */
export interface ShownGuide {
  /** The user whom the prompt is about. */
  user: UserInfo;
  /** Which of the texts or gifts it shows. */
  index: number;
  isPaid: boolean;
  linkCards?: number;
}

const sex = ({ gender }: UserInfo) => (gender === Gender.female ? 0 : 1);
const isMember = ({ vipInfo }: UserInfo) => vipInfo?.vip?.status === 1 || vipInfo?.svip?.status === 1;

const values = {
  word: ({ index }: ShownGuide) => index + 1,
  skin: () => 1,
  card: ({ linkCards = 0 }: ShownGuide) => (linkCards > 0 ? 1 : 2),
  paid: ({ isPaid }: ShownGuide) => (isPaid ? 1 : 0),
  level: ({ user }: ShownGuide) => user.levelInfo?.level ?? 0,
  member: ({ user }: ShownGuide) => (isMember(user) ? 0 : 1),
  sex: ({ user }: ShownGuide) => sex(user),
  own: () => sex(me()),
};

/** Each event calls the same values by keys of its own. One of them ends with a blank. */
const event = (id: string, keys: Partial<Record<keyof typeof values, string>>) =>
  click(id, (guide: ShownGuide): Json => {
    const named = Object.entries(keys) as [keyof typeof values, string][];
    return Object.fromEntries(named.map(([value, key]) => [key, values[value](guide)]));
  });

export const trackFollowGuide = {
  shown: event('guide_Matchmaker_follow_Tips', { paid: 'guide_user' }),
  follow: event('guide_Matchmaker_follow_word', {
    word: 'guide_follow_word',
    paid: 'guide_follow_word_user',
    level: 'guide_follow_Matchmaker_level',
    member: 'guide_follow_Matchmaker_member',
    sex: 'guide_follow_Matchmaker_Gender',
    own: 'guide_follow_user_Gender',
  }),
  head: event('guide_Matchmaker_follow_head', {
    word: 'guide_Matchmaker_follow_word_head',
    paid: 'guide_Matchmaker_follow_head_user',
    level: 'guide_Matchmaker_follow_head_level',
    member: 'guide_Matchmaker_follow_head_member',
    sex: 'guide_Matchmaker_follow_head_Gender',
    own: 'guide_Matchmaker_follow_head_user_Gender',
  }),
  closed: event('guide_Matchmaker_follow_word_close', {
    word: 'guide_Matchmaker_follow_close_word',
    paid: 'guide_Matchmaker_follow_close_user',
    level: 'guide_Matchmaker_follow_close_level ',
    member: 'guide_Matchmaker_follow_close_member',
    sex: 'guide_Matchmaker_follow_close_Gender',
    own: 'guide_Matchmaker_follow_close_user_Gender',
  }),
};

export const trackMicGuide = {
  shown: event('guide_Invitation_up_voice_Tips', { paid: 'guide_Tips_user' }),
  accept: event('guide_Invitation_up_voice_Tips_word', {
    word: 'guide_up_word',
    card: 'guide_up_condition',
    paid: 'guide_up_user',
    level: 'guide_up_Matchmaker_level',
    member: 'guide_up_Matchmaker_member',
    sex: 'guide_up_Matchmaker_Gender',
    own: 'guide_up_user_Gender',
  }),
  head: event('guide_Invitation_up_voice_Tips_head', {
    word: 'guide_up_head_word',
    paid: 'guide_up_head_user',
    level: 'guide_up_Matchmaker_level_head',
    member: 'guide_up_Matchmaker_member_head',
    sex: 'guide_up_Matchmaker_Gender_head',
    own: 'guide_up_head_user_Gender',
  }),
  later: event('guide_Invitation_up_voice_Tips__close', {
    word: 'guide_up_word_close',
    paid: 'guide_up_user_close',
    level: 'guide_up_Matchmaker_level_close',
    member: 'guide_up_Matchmaker_member_close',
    sex: 'guide_up_Matchmaker_Gender_close',
    own: 'guide_up_user_Gender',
  }),
};

/** For the woman on the mic, and for the host. */
export const trackGiftGuide = {
  woman: {
    shown: event('guide_Favor_Female_Tips', { paid: 'guide_user' }),
    send: event('guide_Favor_Female_Gift', {
      word: 'guide_Favor_Female_Gift_word',
      skin: 'guide_Favor_Female_Gift_skin',
      paid: 'guide_Favor_Female_Gift_user',
      level: 'guide_Favor_Female_Gift_level',
      member: 'guide_Favor_Female_Gift_member',
      own: 'guide_Favor_Female_Gift_user_Gender',
    }),
    head: event('guide_Favor_Female_head', {
      word: 'guide_Favor_Female_head_word',
      skin: 'guide_Favor_Female_head_skin',
      paid: 'guide_Favor_Femaler_head_user',
      level: 'guide_Favor_Female_head_level',
      member: 'guide_Favor_Female_head_member',
      own: 'guide_Favor_Femaler_head_user_Gender',
    }),
    close: event('guide_Favor_Female_close', {
      word: 'guide_Favor_Female_close_word',
      skin: 'guide_Favor_Female_close_skin',
      paid: 'guide_Favor_Femaler_close_user',
      level: 'guide_Favor_Female_close_level',
      member: 'guide_Favor_Female_close_member',
      own: 'guide_Favor_Femaler_close_user_Gender',
    }),
  },
  host: {
    shown: event('guide_Favor_Matchmaker_Tips', { paid: 'guide_user' }),
    send: event('guide_Favor_Matchmaker_Gift', {
      word: 'guide_Matchmaker_Gift_word',
      paid: 'guide_Matchmaker_Gift_user',
      level: 'guide_Favor_Matchmaker_Gift_Matchmaker_level',
      member: 'guide_Favor_Matchmaker_Gift_Matchmaker_member',
      sex: 'guide_Favor_Matchmaker_Gift_Matchmaker_Gender',
      own: 'guide_Favor_Matchmaker_Gift_user_Gender',
    }),
    head: event('guide_Favor_Matchmaker_head', {
      word: 'guide_Favor_Matchmaker_head_word',
      paid: 'guide_Favor_Matchmaker_head_user',
      own: 'guide_Favor_Matchmaker_head_user_Gender',
    }),
    close: event('guide_Favor_Matchmaker_close', {
      word: 'guide_Favor_Matchmaker_close_word',
      paid: 'guide_Favor_Matchmaker_close_user',
      level: 'guide_Favor_Matchmaker_close_Matchmaker_level',
      member: 'guide_Favor_Matchmaker_close_member',
      sex: 'guide_Favor_Matchmaker_close_Gender',
      own: 'guide_Favor_Matchmaker_close_user_Gender',
    }),
  },
};
