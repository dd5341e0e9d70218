/*
 * Answers what the app asks about people and lets users change their own record. Both set routes
 * run tellAbout, which copies the permitted keys onto the person in the world, works out the
 * values that depend on them and answers with the record as its owner sees it. Portraits and
 * voices go through two stages: they are noted at once and approved by a timer after REVIEW. The
 * waiting map holds a portrait between the two stages, and the message check reads it through
 * hasPortrait.
 */
import { refuse } from '../../refusal';
import { after } from '../../world/after';
import { introductionOf } from '../../world/person';
import { PrivateCtrl, tellUser } from '../../world/private_messages';
import { baseRecord, userRecord } from '../../world/records';
import type { Person, World } from '../../world/world';
import { type Answers, type Ask, always, beside } from '../answers';
import { personOf } from '../people';

/** What a person may change about themselves. */
const OWN_KEYS = new Set(
  [
    ['nick', 'albums', 'birth', 'location', 'hometown', 'profession', 'education', 'height', 'weight'],
    ['monthly_income', 'marriage_status', 'marriage_plan', 'car_status', 'house_status', 'friend_voice'],
    ['friend_introduce', 'friend_locations', 'friend_hometown', 'friend_ages', 'friend_heights'],
    ['friend_weights', 'friend_educations', 'friend_salaries', 'friend_marriage_status', 'friend_marriage_plan'],
    ['car_require', 'house_require', 'smoke_require', 'liquor_require'],
  ].flat(),
);

const NICKS = {
  1: ['晚风', '小满', '青禾', '月半弯', '木槿', '南枝', '糖糖', '初雪', '鹿鸣', '云朵'],
  2: ['长风', '山海', '北辰', '阿远', '石头', '星河', '老树', '一舟', '行者', '清泉'],
};
/** Milliseconds until a new portrait or voice has been reviewed. */
const REVIEW = 2000;
const MOODS = ['爱笑', '早起', '听雨', '看海', '写信', '晒太阳', '不赶路', '等花开'];

export const profileAnswers: Answers = {
  'POST /api/user/profile/info': (ask) => ({
    user: { ...ownRecord(ask), token: ask.session },
  }),

  'POST /api/user/profile/other_info': ({ params, user, world }) => ({
    user: userRecord(world, personOf(world, params.int('uid')), user),
  }),

  'POST /api/user/profile/info/search': ({ params, world }) => {
    const wanted = params.text('search').trim();
    // An id has to match in full, a nick only in part. Since every nick includes the empty string,
    // a blank search would find everyone; the test of wanted below turns that into no result.
    const found = [...world.people.values()].filter(({ id, nick }) => String(id) === wanted || nick.includes(wanted));
    return wanted && found.length ? found.map((person) => baseRecord(world, person)) : undefined;
  },

  'PUT /api/user/profile/info/set': tellAbout,
  'POST /api/user/profile/info/set': tellAbout,

  'GET /api/user/profile/randomnick': ({ params }) => {
    // Anything but 2, a missing gender too, draws from the first list.
    const nicks = NICKS[params.int('gender') === 2 ? 2 : 1];
    const one = (list: readonly string[]) => list[Math.floor(Math.random() * list.length)];
    return `${one(nicks)}${one(MOODS)}`;
  },

  'POST /api/user/account/user_status': ({ params, world }) =>
    Object.fromEntries(params.ids('uidl').map((uid) => [uid, world.people.get(uid)?.alinestatus ?? 1])),

  'POST /api/user/account/get/distance': ({ me, params, world }) =>
    Object.fromEntries(
      params.ids('other_list').flatMap((uid) => {
        // Unknown ids are left out here, whereas user_status answers 1 for them.
        const person = world.people.get(uid);
        return person ? [[uid, userRecord(world, person, me).distance]] : [];
      }),
    ),

  'POST /api/user/profile/query_black': ({ params, world }) => ({
    list: params.ids('target_uids').map((uid) => ({ uid, black: world.accounts.bans.has(uid) ? 1 : 0 })),
  }),

  'POST /api/user/profile/matchmaker/modify_gender': ({ me, params, world }) => {
    if (!me.role) throw refuse(403, '只有红娘/月老可以修改嘉宾性别');
    personOf(world, params.int('dst_uid')).gender = 2;
  },

  /** Whether a matchmaker's account is tied to the mini program. */
  'GET /api/crm/get_bind': always({ status: 0 }),

  'POST /api/user/profile/get_server_time': () => beside({ server_time: Math.floor(Date.now() / 1000) }),
};

/** Portraits in review. Until they pass, only their owners see them. */
const waiting = new WeakMap<Person, string>();

/** Portraits in review count. */
export const hasPortrait = (person: Person) => !person.default_portrait || waiting.has(person);

/**
 * The portrait in review appears only in this record. What others get comes from userRecord alone.
 */
const ownRecord = ({ me, session, world }: Ask) => ({
  ...userRecord(world, me, me),
  session,
  audit_profile: waiting.has(me) ? { audit_portrait: waiting.get(me), friend_voice: '' } : undefined,
});

/**
 * The refusals come before the first write, so a refused request changes nothing.
 */
function tellAbout(ask: Ask) {
  const { me, params, world } = ask;
  if (params.int('uid', me.id) !== me.id) throw refuse(403, '只能修改自己的资料');
  const told = params.all;
  if (told.nick === '') throw refuse(1203, '昵称不能为空');
  const gender = Number(told.gender);
  // Gender can be set once, while it is still empty. It is not among OWN_KEYS, so the loop below
  // can't overwrite it.
  if (!me.gender && (gender === 1 || gender === 2)) me.gender = gender;
  for (const [key, value] of Object.entries(told)) if (OWN_KEYS.has(key)) me[key] = value;
  // This has to follow the loop, because the introduction is made from the values just copied.
  me.self_introduce = introductionOf(me);
  if (told.portrait) review(world, me, String(told.portrait));
  if (told.voice_signature) {
    const { voice_signature, voice_duration, voice_md5, voice_file_size } = told;
    // The timer changes this very object, not whatever me.voice_info holds by then. A second
    // recording made within the two seconds gets an object of its own and waits its full time.
    const voice = { voice_signature, voice_duration, voice_md5, voice_file_size, voice_audit_status: 0 };
    me.voice_info = voice;
    after(REVIEW, () => Object.assign(voice, { voice_audit_status: 1 }));
  }
  // Without a birth the empty string parses to NaN and the age stays as it is. A year counts as
  // 365.25 days, so 10,000 days make 27.38 years and an age of 27.
  const born = Date.parse(String(told.birth ?? ''));
  if (born) me.age = me.real_age = Math.floor((Date.now() - born) / (365.25 * 86_400_000));
  if (told.personality_tag) {
    const tags = me.personality_tag as { name: string }[];
    // The list of tags stays the same and exactly the named one is checked. The objects are built
    // anew rather than changed in place.
    me.personality_tag = tags.map(({ name }) => ({ name, checked: name === told.personality_tag ? 1 : 0 }));
  }
  return { user: ownRecord(ask) };
}

function review(world: World, me: Person, portrait: string) {
  waiting.set(me, portrait);
  after(REVIEW, () => {
    // Only the latest portrait passes. If A is sent at 0 ms and B at 1000 ms, the timer of A finds
    // B waiting at 2000 ms and stops; the timer of B approves it at 3000 ms. If the same portrait
    // is sent twice, the first timer settles it and the second finds nothing.
    if (waiting.get(me) !== portrait) return;
    waiting.delete(me);
    // This happens in the same run as the delete above, so hasPortrait stays true from the upload
    // on.
    Object.assign(me, { portrait, default_portrait: 0, portrait_check: 1 });
    const approved = { changed_type: 1, changed_value: { status: 1 } };
    if (world.messages.hasApp(me.id)) tellUser(world, me.id, PrivateCtrl.UserDataChanged, approved);
  });
}
