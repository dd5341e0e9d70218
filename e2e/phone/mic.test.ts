import { giftOf } from '../../sandbox/world/gifts';
import { Ctrl, tellRoom } from '../../sandbox/world/room_messages';
import { SYSTEMS, test } from './phone';

const SUNGLASSES = 23;

test.concurrent.for(SYSTEMS)(
  '%s: a guest needs the permission for the mic, is not seen while the app is in the background, and wears a gift',
  async (system, { take, services: { world }, expect }) => {
    const [him, host] = [world.named('陈默')?.id ?? 0, world.named('红娘婉秋')?.id ?? 0];
    Object.assign(world.people.get(him) ?? {}, { user_flag: 4 }); // certified
    world.money.earn(him, 'diamond', 10_000, '充值');
    for (const { id, owner } of world.rooms.all()) if (owner !== host) world.rooms.close(id);

    const phone = take(system, { lab: 'home', as: '陈默' });
    await phone.tap('陈默');
    await phone.tap('红娘婉秋');
    await phone.seeVideos(1);
    await phone.refuse('microphone');
    await phone.tap('申请相亲');
    await phone.tap('前往设置');
    await expect.poll(async () => (await phone.look()).openedOutside).toContain('the settings');
    await phone.permit('microphone');
    await phone.tap('申请相亲');
    await phone.see('连麦中');
    const painted = { strengths: [0.6, 0.5, 0, 0, 0.2, 0.2], isWorn: false };
    const watched = { isHeard: true, isSeen: true, hasMicrophone: true, painted };
    await expect.poll(phone.look).toMatchObject(watched);
    if (system === 'android') {
      await phone.telephone(true);
      expect(await phone.look()).toMatchObject({ isHeard: false });
      await phone.telephone(false);
      expect(await phone.look()).toMatchObject(watched);
    }
    await phone.leave();
    expect(await phone.look()).toMatchObject({ isHeard: true, isSeen: false });
    await phone.comeBack();
    await expect.poll(phone.look).toMatchObject(watched);

    const [room] = world.rooms.all();
    const gift = JSON.stringify(giftOf(SUNGLASSES));
    if (room) tellRoom(world, room, Ctrl.Gift, { gift, gift_count: 1 }, { from: host, target: him });
    await expect.poll(phone.look).toMatchObject({ painted: { isWorn: true } });
    await expect.poll(phone.look).toMatchObject(watched);
  },
);
