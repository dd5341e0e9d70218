import type { Services } from '../services';
import { type Phone, SYSTEMS, test } from './phone';

/** Logs in with the code that is sent to a phone number. */
async function logIn(phone: Phone, number: string, { world }: Services) {
  await phone.tap('其他登录方式'); // instead of the number of the SIM card
  await phone.tap('已阅读并同意');
  await phone.write(number);
  await phone.tap('下一步');
  await phone.see(/^已发送到/);
  await phone.write(world.texts.at(-1)?.code ?? '');
  await phone.see('首页');
}

test.concurrent.for(SYSTEMS)(
  '%s: a user logs in by SMS, writes in a room, and changes the name',
  async (system, { take, services, expect }) => {
    const phone = take(system);
    if (system === 'ios') await phone.tap('同意并继续');
    await logIn(phone, '13800100025', services);

    await phone.tap('红娘静姝');
    await phone.seeVideos(1);
    const output = system === 'ios' ? 'loudspeaker' : 'headphones'; // which are plugged in
    await expect.poll(phone.look).toMatchObject({ isAwake: true, output, hasMicrophone: false });
    await phone.raiseKeyboard(330);
    await phone.write('晚上好');
    await phone.tap('发送');
    await phone.see(/：晚上好$/);
    await phone.tap('离开直播间');
    await phone.miss('离开直播间');

    await phone.tap('我的');
    await phone.tap('编辑资料');
    await phone.tap('昵称');
    await phone.see('修改昵称');
    const letters = 'chen\u2006xiao\u2006ming'; // unfinished input may be longer than a name
    await phone.write(letters);
    expect(await phone.look()).toMatchObject({ field: letters });
    await phone.write('陈小明');
    expect(await phone.look()).toMatchObject({ field: '陈小明' });
  },
);

test.concurrent('android: the phone’s keys cover no button of the registration', async ({ take, expect }) => {
  const phone = take('android', { lab: 'home', as: '新人' });
  await phone.tap('新人');
  await phone.tap('男士');
  await phone.tap('确定');
  await phone.see('去相遇');
  expect(await phone.readFor(1500)).toEqual([]);
});

test.concurrent.for(SYSTEMS)(
  '%s: after a logout the app stops working in the background, and another login is possible',
  async (system, { take, services, expect }) => {
    const phone = take(system, { lab: 'home', as: '陈默' });
    await phone.tap('陈默');
    await phone.see('首页');
    const isAndroid = system === 'android';
    if (isAndroid) await expect.poll(phone.look).toMatchObject({ isInBar: true, hasTimers: true, hasFoundPlace: true });
    await phone.tap('我的');
    await phone.tap('设置');
    await phone.tap('退出登录');
    await phone.tap('确定');
    if (isAndroid) await expect.poll(phone.look).toMatchObject({ isInBar: false });
    await logIn(phone, '13800100023', services);
    await phone.tap('我的');
    await phone.see('陈默');
  },
);

test.concurrent('android: the back key leaves a room when it is pressed twice', async ({ take }) => {
  const phone = take('android', { lab: 'home', as: '陈默' });
  await phone.tap('陈默');
  await phone.tap('红娘静姝');
  await phone.seeVideos(1);
  await phone.pressBack(2);
  await phone.miss('离开直播间');
});

test.concurrent.for(SYSTEMS)(
  "%s: a page of another site opens in the phone's browser, and shows its address in place of the link's title",
  async (system, { take, expect }) => {
    const phone = take(system, { lab: 'home', as: '陈默' });
    await phone.tap('陈默');
    await phone.see('首页');
    const page = 'https://elsewhere.example/a';
    await phone.openLink(`quelvar://com.tesmar.morva/web_page?title=官方客服&link=${encodeURIComponent(page)}`);
    await phone.see('elsewhere.example');
    await phone.miss('官方客服');
    await phone.tap('用浏览器打开');
    await expect.poll(async () => (await phone.look()).openedOutside.at(-1)).toMatch(page);
  },
);
