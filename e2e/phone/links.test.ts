import { SYSTEMS, test } from './phone';

test.concurrent.for(SYSTEMS)('%s: a link that starts the app waits for its user', async (system, { take }) => {
  const phone = take(system, { lab: 'home', as: '陈默', link: 'quelvar://com.tesmar.morva/wallet' });
  await phone.tap('陈默');
  await phone.see('钱包');
});

test('android: whoever has swiped the app away in a room is led to his page by a link', async ({ take, expect }) => {
  const phone = take('android', { lab: 'home', as: '陈默' });
  await phone.tap('陈默');
  await phone.tap('红娘静姝');
  await phone.seeVideos(1);
  await phone.sweepAway();
  await expect.poll(phone.look).toMatchObject({ isAwake: false });
  await phone.openWindow('quelvar://com.tesmar.morva/wallet');
  await phone.see('钱包');
});

test('android: a page of the web makes room for the keyboard, and the back key leaves it once its own history has ended', async ({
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
