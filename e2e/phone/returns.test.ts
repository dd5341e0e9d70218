import { SYSTEMS, test } from './phone';

test.concurrent.for(SYSTEMS)(
  '%s: a message to an app in the background makes a notice, which opens the chat, and is kept over a restart',
  async (system, { take, expect }) => {
    const hers = take(system, { lab: 'home', as: '苏念' });
    await hers.tap('苏念');
    await hers.see('首页');
    if (system === 'android') await hers.permit('notifications');
    const isReady = system === 'android' ? { hasTimers: true } : { allowed: expect.arrayContaining(['notifications']) };
    await expect.poll(hers.look).toMatchObject(isReady);
    await hers.leave();
    const his = take(system, { lab: 'chat', as: '陈默' });
    await his.tap('聊天');
    await his.write('今晚来吗');
    await his.tap('发送');

    await hers.tapNotice('今晚来吗');
    await hers.see('今晚来吗');
    await hers.write('好呀');
    await hers.tap('发送');
    await his.see('好呀');

    await hers.restart();
    await hers.tap('消息');
    await hers.see('朋友都在这里'); // a guide that comes once on each phone
    await hers.tap('关闭');
    await hers.tap('陈默');
    await hers.see('好呀');
  },
);
