import { SYSTEMS, test } from './phone';

test.concurrent.for(SYSTEMS)(
  '%s: somebody logs in by SMS, looks into a room, and changes his name',
  async (system, { take, services, expect }) => {
    const phone = take(system);
    if (system === 'ios') await phone.tap('同意并继续');
    await phone.tap('其他登录方式'); // than with the number of the SIM card
    await phone.tap('已阅读并同意');
    await phone.write('13800100025');
    await phone.tap('下一步');
    await expect.poll(() => services.world.texts.length).toBe(1);
    await phone.write(services.world.texts[0]?.code ?? '');
    await phone.tap('首页');

    await phone.tap('红娘静姝');
    await phone.seeVideos(1);
    const output = system === 'ios' ? 'loudspeaker' : 'headphones'; // which are plugged in
    await expect.poll(phone.look).toMatchObject({ isAwake: true, output });
    await phone.tap('离开直播间');
    await phone.miss('离开直播间');

    await phone.tap('我的');
    await phone.tap('编辑资料');
    await phone.tap('昵称');
    await phone.see('修改昵称');
    const letters = 'chen\u2006xiao\u2006ming'; // they may be too many, until their word is chosen
    await phone.write(letters);
    expect(await phone.look()).toMatchObject({ field: letters });
    await phone.write('陈小明');
    expect(await phone.look()).toMatchObject({ field: '陈小明' });
  },
);

test.concurrent('android: the app goes on in the background until its user logs out, and the back key leaves rooms', async ({
  take,
  expect,
}) => {
  const phone = take('android', { lab: 'home', as: '陈默' });
  await phone.tap('陈默');
  await phone.see('首页');
  await expect.poll(phone.look).toMatchObject({ isInBar: true, hasTimers: true, hasFoundPlace: true });

  await phone.tap('红娘静姝');
  await phone.seeVideos(1);
  await phone.pressBack();
  await phone.see('再按一次退出直播间');
  await phone.pressBack();
  await phone.miss('离开直播间');

  await phone.tap('我的');
  await phone.tap('设置');
  await phone.tap('退出登录');
  await phone.tap('确定');
  await expect.poll(phone.look).toMatchObject({ isInBar: false });
});

test.concurrent.for(SYSTEMS)(
  "%s: another site's page opens in the phone's browser, under no name that its sender wrote",
  async (system, { take, expect }) => {
    const phone = take(system, { lab: 'home', as: '陈默' });
    await phone.tap('陈默');
    await phone.see('首页');
    const page = 'https://elsewhere.example/a';
    await phone.openLink(`quelvar://com.tesmar.morva/web_page?title=官方客服&link=${encodeURIComponent(page)}`);
    await phone.see('有链接想打开 elsewhere.example 的网页，是否继续？');
    await phone.tap('继续');
    await phone.see('elsewhere.example');
    await phone.miss('官方客服');
    await phone.tap('用浏览器打开');
    await expect.poll(async () => (await phone.look()).openedOutside.at(-1)).toMatch(page);
  },
);
