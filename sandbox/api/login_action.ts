import { randomInt } from 'node:crypto';
import { refuse } from '../refusal';
import type { Person, World } from '../world/world';
import type { Answers } from './answers';
import type { Params } from './params';
import { decrypt } from './server_key';
import { md5 } from './signature';

const LIFETIME = 5 * 60_000;

export const loginAnswers: Answers = {
  'POST /api/user/account/phone_code': ({ params, world }) => {
    const phone = decrypt(params.text('phone'));
    if (params.text('secret') !== md5(phone)) throw refuse(403, '校验失败');
    if (phone.length < 8) throw refuse(2002, '请输入正确的手机号码');
    const id = String(world.texts.length + 1);
    const code = String(randomInt(1000, 10_000));
    world.texts.push({ id, phone, code, time: Date.now(), used: false });
    world.log(`短信验证码 ${masked(phone)}: ${code}`);
    return { request_id: id };
  },

  'POST /api/user/account/phone_login': ({ params, world }) => {
    const phone = provenPhone(params, world);
    const known = world.people.get(world.phones.get(phone) ?? 0);
    const person = known ?? world.register(`用户${phone.slice(-4)}`);
    world.phones.set(phone, person.id);
    return loginOf(world, person, !known);
  },

  'POST /api/user/account/start_login': () => ({}),
  'POST /api/user/account/report_smid': () => ({}),
  'GET /api/user/account/upload_geopos': () => ({}),

  'GET /api/user/account/get_bind_info': ({ me, world }) => {
    const phone = [...world.phones].find(([, id]) => id === me.id)?.[0];
    return { phone: phone ? masked(phone) : '', wechat: 0 };
  },
};

/** The answer of every way to log in. */
export function loginOf(world: World, person: Person, first = false) {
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

/** The number whose owner typed the code that was sent to it. */
function provenPhone(params: Params, world: World): string {
  const phone = decrypt(params.text('phone'));
  const code = params.text('code');
  if (params.text('secret') !== md5(`${phone}#${code}`)) throw refuse(403, '校验失败');
  const sent = world.texts.find(({ id }) => id === params.text('request_id'));
  if (!sent || sent.phone !== phone || Date.now() - sent.time > LIFETIME) throw refuse(2001, '验证码不可用');
  if (sent.code !== code) throw refuse(2019, '验证码错误');
  if (sent.used) throw refuse(2024, '验证码已被使用');
  sent.used = true;
  return phone;
}

export const masked = (phone: string) => `${phone.slice(0, -8)}****${phone.slice(-4)}`;
