import { SYSTEMS, test } from './phone';

test.concurrent.for(SYSTEMS)(
  '%s: a moment goes out with photos from the gallery',
  async (system, { take, services: { world }, expect }) => {
    const phone = take(system, { lab: 'moments', as: '陈默' });
    await phone.tap('下班路上');
    await phone.tap('聊聊这个话题');
    await phone.write('排队摸一只金毛，我也排了。');
    await phone.tap('照片');
    await phone.see('删除照片9'); // as many as there may be
    await phone.tap('发布');
    await phone.miss('发布');
    const author = world.named('陈默')?.id;
    await expect.poll(() => world.moments.list(({ uid }) => uid === author)[0]?.pictures.length).toBe(9);
  },
);
