/*
 * Logs users in, binds and closes their accounts, and answers what the app asks around
 * registration. Each way to log in first proves a phone number or a WeChat or Apple account, finds
 * or registers the person, and ends in letIn, which stops suspended and closed accounts. The
 * proofs, owners and bans live in the shared world: a code must be requested before typedPhone can
 * accept it, and an unknown vendor account must go through bind before it can log in.
 */
import { randomInt } from 'node:crypto';
import { refuse } from '../refusal';
import { Dice } from '../world/dice';
import { isAged } from '../world/person';
import { isIn, shortPlace } from '../world/places';
import type { Person, World } from '../world/world';
import { type Answers, type Ask, always } from './answers';
import { Params } from './params';
import { usersOf } from './people';
import { decrypt, encryptForApp } from './server_key';
import { md5 } from './signature';

const LIFETIME = 5 * 60_000;
const MOST_A_MINUTE = 5;

const REASONS = ['已经找到另一半', '找不到合适的人', '消息太多，打扰生活', '担心隐私安全', '有多个账号', '其他'];

export const loginAnswers: Answers = {
  'POST /api/user/account/phone_code': ({ params, world }) => {
    const phone = decrypt(params.text('phone'));
    // The digest covers the number alone here. typedPhone expects one over number and code, so the
    // two can't stand in for each other.
    if (params.text('secret') !== md5(phone)) throw refuse(403, '校验失败');
    if (phone.length < 8) throw refuse(2002, '请输入正确的手机号码');
    // Counts the codes of this number in the last 60 seconds: with four the fifth is still sent,
    // with five the next is refused.
    const recent = world.texts.filter((text) => text.phone === phone && Date.now() - text.time < 60_000);
    if (recent.length >= MOST_A_MINUTE) throw refuse(2006, '验证码获取过于频繁，请稍后再试');
    // Ids stay unique as long as nothing is taken out of world.texts.
    const id = String(world.texts.length + 1);
    // The upper bound is exclusive, so codes run from 1000 to 9999 and have four digits without a
    // leading zero.
    const code = String(randomInt(1000, 10_000));
    world.texts.push({ id, phone, code, time: Date.now(), used: false });
    world.log(`短信验证码 ${masked(phone)}: ${code}`);
    return { request_id: id };
  },

  'POST /api/user/account/phone_login': ({ params, world }) => letInWith(world, typedPhone(params, world)),
  'POST /api/user/account/jiguang_login': ({ params, world }) => letInWith(world, carriersPhone(params, world)),

  'POST /api/user/account/weixin_login': letInAs,
  'POST /api/user/account/apple_login': letInAs,
  'POST /api/user/account/weixin_bind': bind,
  'POST /api/user/account/apple_bind': bind,

  'POST /api/user/account/phone_bind': ({ me, params, world }) => {
    const phone = provenPhone(params, world);
    // A free number and the caller's own both pass. This stands before the old number is
    // forgotten, so a refusal changes nothing.
    if ((world.phones.get(phone) ?? me.id) !== me.id) throw refuse(2003, '该手机号已绑定其他账号');
    // Without this the old number would still lead to the account, and phoneOf, which takes the
    // first match, could go on reporting it.
    forgetPhone(world, me.id);
    world.phones.set(phone, me.id);
  },

  'GET /api/user/account/get_bind_info': ({ me, world }) => {
    const phone = phoneOf(world, me.id);
    // Account names have the form vendor/nick, so the prefix tells who vouches for the owner.
    const hasWechat = [...world.accounts.owners].some(([name, id]) => id === me.id && name.startsWith('wechat/'));
    return { phone: phone ? masked(phone) : '', wechat: hasWechat ? 1 : 0 };
  },

  'GET /api/user/account/get_cancellation_reasons': always({
    reasons: REASONS.map((desc, i) => ({ id: i + 1, desc })),
  }),

  'POST /api/user/account/cancellation': ({ me, params, world }) => {
    if (phoneOf(world, me.id) !== typedPhone(params, world)) throw refuse(2005, '手机号与当前账号不符');
    // Closing just marks the account and ends the session. The person and the phone stay, so letIn
    // can recognise the account and it can be opened again.
    world.accounts.closed.add(me.id);
    world.logOut(me.id);
  },

  /** Type 2 opens the account again, 1 gives it up: then its owner registers anew. */
  'POST /api/user/account/cancellation_cancel': ({ me, params, world }) => {
    if (me.id !== params.int('uid') || !world.accounts.closed.has(me.id)) throw refuse(722, '账号不在注销期内');
    if (params.int('type') === 2) return void world.accounts.closed.delete(me.id);
    // With the phone and the vendor accounts forgotten, the next login no longer finds this person
    // by them.
    forgetPhone(world, me.id);
    world.accounts.forget(me.id);
    world.logOut(me.id);
  },

  /** Lifts a suspension, which costs all earnings as well, or with "lock" a restriction. */
  'POST /api/black/unseal/deductdiamond/adopt': ({ me, params, world }) => {
    const isLock = params.text('type') === 'lock';
    const bans = isLock ? world.accounts.locks : world.accounts.bans;
    const ban = bans.get(me.id);
    if (!ban) throw refuse(404, '账号没有被封禁');
    // Checked before anything is spent, so a balance below the price leaves both money and ban
    // untouched. A balance equal to it is enough.
    if (world.money.of(me.id, 'diamond').num < ban.deduct_diamond) throw refuse(1001, '钻石余额不足');
    world.money.spend(me.id, 'diamond', ban.deduct_diamond, '解除封禁');
    if (!isLock)
      for (const kind of ['coin', 'gold'] as const)
        world.money.spend(me.id, kind, world.money.of(me.id, kind).num, '解除封禁');
    // Comes last, so the ban stays if one of the payments throws.
    bans.delete(me.id);
  },

  /** A user who hasn't finished the registration was reminded of it. */
  'GET /api/activation/push/record': always(),

  'POST /api/config/splash_screen/list': always({
    ad: {
      image: '/sandbox/scene/hello',
      start_time: 1_700_000_000,
      end_time: 4_000_000_000,
      number: 7,
      countdown: 3,
      jump_uri: '',
    },
  }),

  'POST /api/user/account/start_login': ({ me }) => {
    me.last_login_time = Date.now();
  },

  'POST /api/user/account/report_smid': ({ me, params, world }) => {
    world.accounts.phones.set(me.id, params.text('smid'));
    return {};
  },

  /** The home of a new user is where the phone is, until the user changes it. */
  'GET /api/user/account/upload_geopos': ({ params, user }) => {
    const [province, city] = [shortPlace(params.text('province')), shortPlace(params.text('city'))];
    // Fills in an empty home and keeps one already set. Where city and province shorten to the
    // same name, it is written once, and without a city the province stands alone.
    if (user && province) user.location ||= city && city !== province ? `${province}·${city}` : province;
  },

  'GET /api/user/profile/face/info': ({ me }) => {
    const isReal = isFaceCertified(me);
    return { reality_stage: isReal ? 3 : 0, reality_reason: isReal ? '真人认证已通过' : '尚未完成真人认证' };
  },

  'GET /api/user/profile/authentication': ({ me, world }) => {
    const { name = '', number = '' } = world.accounts.identities.get(me.id) ?? {};
    return {
      phone: masked(phoneOf(world, me.id) ?? ''),
      auth_stage: me.auth_stage ?? 0,
      reality: isFaceCertified(me) ? 1 : 0,
      name,
      card_no: encryptForApp(number),
    };
  },

  'GET /api/user/feed/add_readable_num': always(),

  'GET /api/user/profile/reality_recent': ({ world }) => ({
    list: world.guests
      .filter(isFaceCertified)
      .slice(0, 20)
      .map(({ id, nick, portrait }) => ({ uid: id, nick, portrait })),
  }),

  'POST /api/user/account/register_guild': (ask) => {
    const ages = ask.params.text('friend_ages');
    const place = ask.params.text('friend_locations');
    const isWanted = ({ age, location }: Person) => isAged(ages, age) && isIn(place, location);
    return {
      list: usersOf(
        ask,
        suitors(ask)
          .filter(isWanted)
          .slice(0, 6)
          .map(({ id }) => id),
      ),
    };
  },

  'POST /api/user/recommend/register_guild_v2': (ask) => ({
    list: usersOf(
      ask,
      suitors(ask)
        .slice(0, 4)
        .map(({ id }) => id),
    ),
  }),
};

/** The answer of every way to log in. */
export function loginOf(world: World, person: Person, first = false) {
  // Also marks the person as seen and opens the session, so it must run just for someone who is
  // really let in or, as with closed accounts, needs a session to go on.
  person.last_login_time = Date.now();
  world.life.see(person.id);
  return {
    uid: person.id,
    nick: person.nick,
    portrait: person.portrait,
    gender: person.gender,
    age: person.age,
    first_login: first,
    new_add: first,
    session: world.logIn(person.id),
    rc_token: world.issueToken(person.id),
  };
}

function letIn(world: World, person: Person, first = false) {
  // Looked up before loginOf, so a suspended user gets no rc_token and isn't marked as seen. The
  // refusal still carries a session, which the call that lifts the suspension can use.
  const ban = world.accounts.bans.get(person.id);
  if (ban) throw refuse(2030, '您的账号因违规已被封禁', { uid: person.id, session: world.logIn(person.id), ...ban });
  const login = loginOf(world, person, first);
  // Checked after loginOf, since the refusal hands over the whole login: the app needs its session
  // to reopen the account or give it up.
  if (world.accounts.closed.has(person.id))
    throw refuse(721, '账号已注销，30天内可以恢复', { ...login, account_status: 1 });
  return login;
}

/**
 * The default nick ends in the last four digits of the phone. An unknown phone is looked up as
 * person 0, and if nobody is found a new person is registered, whose login is marked as the first.
 */
function letInWith(world: World, phone: string, nick = `用户${phone.slice(-4)}`) {
  const known = world.people.get(world.phones.get(phone) ?? 0);
  const person = known ?? world.register(nick);
  world.phones.set(phone, person.id);
  return letIn(world, person, !known);
}

/** With an account of WeChat or Apple. A new one has to be bound to a phone number first. */
function letInAs({ params, world }: Ask) {
  const account = world.vendors.accountOf(params.text('code'));
  const nick = account.split('/')[1] ?? '';
  // The stored owner comes first, then a person whose name matches the nick in the account. Such a
  // match is stored below, so the next login finds it directly.
  const person = world.people.get(world.accounts.owners.get(account) ?? 0) ?? world.named(nick);
  // Nobody is registered yet. The app gets a proof of the account as unionId and sends it back to
  // bind along with a phone number.
  if (!person) return { wx_status: 1, unionId: world.vendors.prove(account), nick, first_login: true };
  world.accounts.owners.set(account, person.id);
  return { ...letIn(world, person), wx_status: 2 };
}

function bind({ params, world }: Ask) {
  const phone = provenPhone(params, world);
  const account = world.vendors.ownerOf(params.text('unionid'));
  // An empty nick becomes undefined, so that the default of letInWith applies. If letIn refuses,
  // the throw skips the next line and the vendor account isn't linked.
  const login = letInWith(world, phone, account.split('/')[1] || undefined);
  world.accounts.owners.set(account, login.uid);
  return login;
}

/**
 * Binding calls nest the proof under "param", so it is wrapped in Params again and read by the
 * same functions that serve a direct login.
 */
function provenPhone(params: Params, world: World): string {
  const proof = new Params(params.map('param'));
  return params.text('type') === 'jiguang' ? carriersPhone(proof, world) : typedPhone(proof, world);
}

/** The number whose owner typed the code that was sent to it. */
function typedPhone(params: Params, world: World): string {
  const phone = decrypt(params.text('phone'));
  const code = params.text('code');
  if (params.text('secret') !== md5(`${phone}#${code}`)) throw refuse(403, '校验失败');
  const sent = world.texts.find(({ id }) => id === params.text('request_id'));
  // The code must have been sent to this very number. One that is exactly five minutes old still
  // passes.
  if (!sent || sent.phone !== phone || Date.now() - sent.time > LIFETIME) throw refuse(2001, '验证码不可用');
  if (sent.code !== code) throw refuse(2019, '验证码错误');
  if (sent.used) throw refuse(2024, '验证码已被使用');
  // Set after the other checks, so a mistyped code can be tried again, while a right one works
  // once.
  sent.used = true;
  return phone;
}

/** The number of the phone itself: everybody has one. */
function carriersPhone(params: Params, world: World): string {
  const account = world.vendors.accountOf(params.text('login_token'));
  const owner = world.named(account.split('/')[1] ?? '');
  // Someone already known by name keeps their number. Otherwise one is made up from dice seeded
  // with the account: 86138 and eight digits, 13 in all.
  return (owner && phoneOf(world, owner.id)) || `86138${new Dice(account).int(10_000_000, 99_999_999)}`;
}

/**
 * world.phones leads from number to user, so this searches it backwards and gives undefined for a
 * user without a number.
 */
const phoneOf = (world: World, uid: number) => [...world.phones].find(([, id]) => id === uid)?.[0];

function forgetPhone(world: World, uid: number) {
  const phone = phoneOf(world, uid);
  if (phone) world.phones.delete(phone);
}

const isFaceCertified = ({ face_info: face }: Person) => (face as { reality?: number } | undefined)?.reality === 1;

/**
 * Guests of another gender than the user's. If there is no user, or the gender is unset, guests of
 * either kind stay in, apart from the user.
 */
const suitors = ({ user, world }: Ask) =>
  world.guests.filter(({ id, gender }) => id !== user?.id && (!user?.gender || gender !== user.gender));

/**
 * Hides four digits before the last four: 8613800001234 becomes 86138****1234. An empty number
 * stays empty instead of turning into asterisks.
 */
export const masked = (phone: string) => phone && `${phone.slice(0, -8)}****${phone.slice(-4)}`;
