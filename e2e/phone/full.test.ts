import { test } from './phone';

test('on a full phone chats work, and login and messages last over a restart', async ({
  take,
  services: { world },
}) => {
  const [him, her] = [world.named('陈默')?.id ?? 0, world.named('苏念')?.id ?? 0];
  world.follows.set(him, her);
  world.follows.set(her, him);
  const phone = take('android', { lab: 'home', as: '陈默' });
  const openChat = async () => {
    await phone.tap('消息');
    await phone.see('朋友都在这里'); // a full phone can't store that it was shown
    await phone.tap('关闭');
    await phone.tap('苏念');
  };
  await phone.tap('陈默');
  await phone.see('首页');
  await phone.fill();
  world.messages.sendPrivate(her, him, 'RC:TxtMsg', { content: '在吗' });
  world.messages.sendPrivate(her, him, 'RC:TxtMsg', { content: '周末有空吗' });
  await openChat();
  await phone.see('周末有空吗');
  await phone.write('有空');
  await phone.tap('发送');
  await phone.see('有空');
  await phone.restart();
  await openChat();
  await phone.see('周末有空吗');
});
