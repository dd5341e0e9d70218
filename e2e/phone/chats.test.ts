/*
 * Runs the app on simulated phones: one test sends three kinds of messages on each system, the
 * other connects a call between an Android phone and an iPhone that share one server. The call
 * needs its world prepared first, with both following each other and diamonds on his side.
 */
import { SYSTEMS, test } from './phone';

test.concurrent.for(SYSTEMS)('%s: a text, a photo and a voice message are sent', async (system, { take }) => {
  const phone = take(system, { lab: 'chat', as: '月老阿诚' });
  await phone.tap('聊天');
  await phone.raiseKeyboard(330);
  await phone.write('你好呀');
  await phone.tap('发送');
  await phone.see('你好呀');
  await phone.tap('图片');
  await phone.see('查看图片');
  await phone.tap('语音');
  await phone.tap('按住说话', 1500); // asks for the microphone
  // The first press is spent on the permission, so only this second one records.
  await phone.tap('按住说话', 1500);
  await phone.see('播放语音');
  await phone.miss('重新发送');
});

test('a call can be answered after a while of ringing, and both see and hear each other', async ({
  take,
  services: { world },
  expect,
}) => {
  const [him, her] = [world.named('陈默')?.id ?? 0, world.named('苏念')?.id ?? 0];
  world.follows.set(him, her);
  world.follows.set(her, him);
  for (const id of [him, her]) Object.assign(world.people.get(id) ?? {}, { user_flag: 4 }); // certified
  world.money.earn(him, 'diamond', 10_000, '充值');

  const hers = take('ios', { lab: 'home', as: '苏念' });
  await hers.tap('苏念');
  // Her app must be open before he calls, or there would be no page to ring on.
  await hers.see('首页');
  const his = take('android', { lab: 'chat', as: '陈默' });
  await his.tap('聊天');
  await his.tap('视频通话');
  await hers.see('接听');
  await new Promise((next) => setTimeout(next, 1500)); // the tone has come to its end once
  await hers.tap('接听');
  for (const phone of [his, hers]) {
    await phone.see(/^00:00:\d\d$/);
    await phone.seeVideos(1);
  }
  expect(await hers.look()).toMatchObject({ hasMicrophone: true });
});
