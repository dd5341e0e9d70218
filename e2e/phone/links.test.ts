import { SYSTEMS, test } from './phone';

test.concurrent.for(SYSTEMS)('%s: a link that starts the app opens after the login', async (system, { take }) => {
  const phone = take(system, { lab: 'home', as: '陈默', link: 'quelvar://com.tesmar.morva/wallet' });
  await phone.tap('陈默');
  await phone.see('钱包');
});

test('android: a link opens its page after the app was swiped away in a room', async ({ take, expect }) => {
  const phone = take('android', { lab: 'home', as: '陈默' });
  await phone.tap('陈默');
  await phone.tap('红娘静姝');
  await phone.seeVideos(1);
  await phone.sweepAway();
  await expect.poll(phone.look).toMatchObject({ isAwake: false });
  await phone.openWindow('quelvar://com.tesmar.morva/wallet');
  await phone.see('钱包');
});

test('android: a web page makes room for the keyboard, and the back key closes it at the end of its history', async ({
  take,
  services,
  expect,
}) => {
  const phone = take('android', { lab: 'home', as: '陈默' });
  await phone.tap('陈默');
  await phone.see('首页');
  const page = encodeURIComponent(`http://localhost:${services.port}/ta/terms.html`);
  await phone.openLink(`quelvar://com.tesmar.morva/web_page?title=约定&can_go_back=1&link=${page}`);
  await phone.see('约定');
  await expect.poll(phone.look).toMatchObject({ hasPagesBehind: false });
  await phone.raiseKeyboard(330);
  await phone.pressBack();
  await phone.miss('约定');
});
