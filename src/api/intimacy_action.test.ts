import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { expectRequests, me } from './expect_requests';
import { intimacyAction } from './intimacy_action';

const anna = new UserInfo({ id: 7, gender: Gender.female });
const ben = new UserInfo({ id: 8, gender: Gender.male });
const affinity = '/api/user/affinity';

/** Does it as a man. */
const he = (ask: () => Promise<unknown>) => () => {
  if (Dadavav.instance.currentLogonUser) Dadavav.instance.currentLogonUser.gender = Gender.male;
  return ask();
};
const she = (ask: () => Promise<unknown>) => () => {
  if (Dadavav.instance.currentLogonUser) Dadavav.instance.currentLogonUser.gender = Gender.female;
  return ask();
};

expectRequests({
  loggedIn: [
    [
      he(() => intimacyAction.doGetIntimacyInfo(anna)),
      `GET ${affinity}/get?sid=my-session&female_uid=7&male_uid=${me.id}`,
    ],
    [
      she(() => intimacyAction.doGetIntimacyInfo(ben)),
      `GET ${affinity}/get?sid=my-session&female_uid=${me.id}&male_uid=8`,
    ],
    [he(() => intimacyAction.doGetIntimacyInfo(ben)), null],
    [
      he(() => intimacyAction.doBatchGetIntimacyInfo([anna, ben])),
      `POST ${affinity}/list`,
      { uids: [{ female_uid: 7, male_uid: me.id }] },
    ],
    [he(() => intimacyAction.doBatchGetIntimacyInfo([ben])), null],
    [
      he(() => intimacyAction.doSetIntimacyLevelAnimationPlayedState(anna)),
      `GET ${affinity}/play_animate?sid=my-session&female_uid=7&male_uid=${me.id}`,
    ],
    [
      she(() => intimacyAction.doSetIntimacyLevelAnimationPlayedState(ben)),
      `GET ${affinity}/play_animate?sid=my-session&male_uid=8&female_uid=${me.id}`,
    ],
    [() => intimacyAction.doGetWechatNumber(), `GET ${affinity}/get_wechat?sid=my-session`],
    [
      he(() => intimacyAction.doSaveWechatNumber(anna, 'wx')),
      `POST ${affinity}/save_wechat?sid=my-session`,
      { female_uid: 7, male_uid: me.id, wechat: 'wx' },
    ],
    [
      she(() => intimacyAction.doSaveWechatNumber(ben, 'wx')),
      `POST ${affinity}/save_wechat?sid=my-session`,
      { male_uid: 8, female_uid: me.id, wechat: 'wx' },
    ],
  ],
  loggedOut: [
    [() => intimacyAction.doGetIntimacyInfo(anna), null],
    [() => intimacyAction.doBatchGetIntimacyInfo([anna, ben]), null],
    [() => intimacyAction.doGetWechatNumber(), null],
  ],
});
