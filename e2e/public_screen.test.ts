import { afterAll, beforeAll, expect, test } from 'vitest';
import { tellRoom } from '../sandbox/world/room_messages';
import type { Room } from '../sandbox/world/rooms';
import { RoomMessageCtrlType as Kind } from '../src/control/message/ctrl_types';
import { drag } from './finger';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
let room: Room;

beforeAll(async () => {
  services = await serveApp();
  const { rooms } = services.world;
  room = rooms.open(services.world.settle('红娘小雪', 2, 1).id, 'LIVE', { hotUntil: Date.now() + 600_000 });
});
afterAll(() => services.server.close());

test('a room’s messages begin at the top, follow the newest, and stay in place while the user reads older ones', async () => {
  const { world } = services;
  const guest = world.settle('来宾', 1).id;
  const say = (content: string) =>
    world.messages.sendRoom(room.id, guest, 'RC:TxtMsg', { content, extra: { live_id: room.liveId } });

  const page = await goHome(services, '陈默');
  await text(page, '红娘小雪').tap();
  const screen = page.getByTestId('public-screen');
  const row = (words: string) => screen.getByText(words, { exact: true });
  const top = async (words: string) => Math.round((await row(words).boundingBox())?.y ?? 0);
  await screen.getByText(/进入直播间（我自己）$/).waitFor();

  const { y: start = 0, height = 0 } = (await screen.boundingBox()) ?? {};
  expect((await screen.getByText(/^同城暖柚公告/).boundingBox())?.y).toBeLessThan(start + 40);
  for (let i = 1; i <= 12; i++) say(`第${i}句`);
  await row('第12句').waitFor();
  const bottom = await top('第12句');
  expect(bottom).toBeGreaterThan(start + height - 50);

  await drag(page, [100, 600], [100, 680], { pause: 200 });
  const place = await top('第9句');
  for (let i = 1; i <= 300; i++) say(`新的${i}`);
  await page.waitForTimeout(1500);
  expect(await top('第9句')).toBe(place);
  await drag(page, [100, 700], [100, 500]);
  await row('新的300').waitFor();
  await expect.poll(() => top('新的300')).toBe(bottom);

  tellRoom(world, room, Kind.closeLiveRoom, {}, { from: guest });
  say('还在吗');
  await row('还在吗').waitFor();
  tellRoom(world, room, Kind.closeLiveRoom, {}, { from: room.owner });
  await screen.waitFor({ state: 'detached' });
});
