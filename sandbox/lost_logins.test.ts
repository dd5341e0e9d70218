import { vi } from 'vitest';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import type { Binding } from '#/features/login/login_answer';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import { thisLogin } from '#/features/login/this_login';
import { wechatLogin } from '#/features/login/wechat_login';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { FillInfoController } from '#/page/register/fill_info_controller';
import '#/features/start/connections';
import { Dadavav } from '#/model/dadavav';
import type { LandingState } from '#/page/login/landing_state';
import { logInWithCode } from '#/page/login/log_in_with_code';
import { PhoneBindingState } from '#/page/login/phone_binding_state';
import { type PhoneCodeHost, PhoneCodeState } from '#/page/login/phone_code_state';
import { RECOVER, RecoverAccountState } from '#/page/login/recover_account_state';
import * as vendors from '#/platform/vendor/ask_vendor';
import { wechat } from '#/platform/vendor/wechat';
import { world } from './test_services';
import { type Stories, tellEach, wait } from './test_stories';
import type { Person } from './world/person';

// Logging in, registering and binding a phone.

const numberOf = ({ id }: Person) => `13800${id}`;
const lastCode = (phone: string) => world.texts.findLast((text) => text.phone.endsWith(phone))?.code ?? '';
const isIn = () => !!Dadavav.instance.currentLogonUser;

/** The user types the number, and each code that comes. */
function typing(phone: string, submit: PhoneCodeHost['submit']) {
  const codes = new PhoneCodeState({ submit }).begin();
  return async () => {
    codes.typePhone(phone);
    if (codes.step === 'phone') codes.next();
    else codes.retry();
    await wait(5);
    codes.typeCode(lastCode(phone));
    await wait(20);
  };
}

const stories: Stories = {
  'a login with a code'(me) {
    const phone = numberOf(me);
    world.phones.set(`86${phone}`, me.id);
    Dadavav.instance.currentLogonUser = undefined;
    const page = { modes: {}, isNew: false } as unknown as LandingState;
    const type = typing(phone, (proof) => logInWithCode(page, proof));
    return {
      async act() {
        if (!isIn()) await type();
        return isIn();
      },
      outcome: () => [Dadavav.instance.currentLogonUser?.id === me.id, nav.current.name],
      loses: '/api/user/account/phone_login',
    };
  },
  'a new user who logs in with WeChat'(me) {
    const phone = numberOf(me);
    const nick = `新${me.id}`;
    Dadavav.instance.currentLogonUser = undefined;
    vi.spyOn(wechat, 'isInstalled').mockResolvedValue(true);
    vi.spyOn(vendors, 'askVendor').mockImplementation(
      async () => ({ code: world.vendors.prove(`wechat/${nick}`) }) as never,
    );
    const modes: { binding?: Binding } = {};
    emiter.on('show_phone_bind', (unionId) => {
      modes.binding = { to: 'Wechat', unionId };
    });
    const page = { modes, isNew: false } as unknown as LandingState;
    const type = typing(phone, (proof) => logInWithCode(page, proof));
    return {
      async act() {
        if (!isIn() && !modes.binding) await wechatLogin();
        if (!isIn() && modes.binding) await type();
        return isIn();
      },
      outcome: () => [
        Dadavav.instance.currentLogonUser?.id === world.phones.get(`86${phone}`),
        [...world.people.values()].filter((person) => person.nick === nick).length,
        nav.current.name,
      ],
      loses: '/api/user/account/weixin_bind',
    };
  },
  'binding a phone number'(me) {
    const phone = numberOf(me);
    const gate = registry.put(new NotBindWechatController());
    const binding = new PhoneBindingState('').begin();
    thisLogin().atClose(() => binding.end());
    const type = typing(phone, binding.bindByCode);
    return {
      async act() {
        await type();
        return binding.loginView === 'complete';
      },
      outcome: () => [world.phones.get(`86${phone}`) === me.id, !!gate.phone],
      loses: '/api/user/account/phone_bind',
    };
  },
  async 'opening a closed account again'(me) {
    const phone = numberOf(me);
    world.phones.set(`86${phone}`, me.id);
    world.accounts.closed.add(me.id);
    Dadavav.instance.currentLogonUser = undefined;
    await loginAction.doGetPhoneCode(phone, '86');
    const { id = '' } = world.texts.at(-1) ?? {};
    const data = await loginAction.doLogoinWithPhoneCode(lastCode(phone), '86', phone, id);
    const about = { accountStatus: 1, uid: me.id, sid: `${data.data?.session}`, nick: me.nick };
    const recovery = new RecoverAccountState({ data, ...about, loginFrom: 'Phone' }).begin();
    const page = { modes: {}, isNew: false } as unknown as LandingState;
    const type = typing(phone, (proof) => logInWithCode(page, proof));
    return {
      async act() {
        await recovery.change.run(RECOVER);
        if (!isIn()) await type(); // it may be open again, though no answer told so
        return isIn();
      },
      outcome: () => [world.accounts.closed.has(me.id), Dadavav.instance.currentLogonUser?.id === me.id],
    };
  },
  'a registration'(me) {
    Object.assign(me, { gender: 0 });
    const user = Dadavav.instance.currentLogonUser as UserInfo;
    Object.assign(user, { gender: Gender.unknown });
    vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
    const form = new FillInfoController({}).begin();
    thisLogin().atClose(() => form.end());
    const hasLeft = vi.spyOn(form, 'leave').mockReturnValue();
    return {
      async act() {
        await form.chooseGender(Gender.male);
        if (!form.nick) await form.randomNick();
        await form.startMeeting();
        return hasLeft.mock.calls.length > 0;
      },
      outcome: () => [world.people.get(me.id)?.gender, Dadavav.instance.currentLogonUser?.gender],
      loses: '/api/user/profile/info/set',
    };
  },
};

tellEach(stories);
