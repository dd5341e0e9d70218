import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { auctionOf } from '../sandbox/world/auctions';
import { adminsOf } from '../sandbox/world/room_order';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
let host: Page;
let bidder: Page;

beforeAll(async () => {
  services = await serveApp();
  const { rooms } = services.world;
  for (const { id } of rooms.all('LIVE', 'SEVENFRIEND', 'VOICE', 'ANGEL')) rooms.close(id);
  [host, bidder] = await Promise.all([goHome(services, '苏念'), goHome(services, '陈默')]);
});
afterAll(() => services?.server.close());

test('gifts from the backpack and for diamonds win a wish, and the winner finds the new relation', async () => {
  const { world } = services;
  const [room] = world.rooms.all('ROOMPLAY');
  const [lead, me] = [world.named('苏念'), world.named('陈默')];
  if (!room || !lead || !me) throw new Error('There is no auction');
  const auction = auctionOf(room);
  const { bids, roles, wish } = auction;
  Object.assign(auction, { notice: '', noticeTitle: '' }); // it would open by itself
  adminsOf(room).add(lead.id);
  roles.host = lead.id;
  if (wish) world.backpacks.put(me.id, wish.gift, 3);
  const diamonds = () => world.money.of(me.id, 'diamond').num;
  const before = diamonds();
  const { auctioneer } = roles;
  const [[, others] = [0, 0]] = bids;

  await Promise.all([host, bidder].map((page) => text(page, room.name).tap()));
  await text(host, '上麦').tap(); // the host has the seat, but her microphone is off until she taps
  await text(bidder, '出价').waitFor();
  await bidder.getByLabel('礼物', { exact: true }).last().tap();
  await text(bidder, '背包剩余3个').waitFor();
  await text(bidder, '自定义').tap();
  await bidder.getByLabel('礼物数量').fill(String(others + 1));
  await text(bidder, '发送').tap();
  await bidder.getByLabel('礼物数量').waitFor({ state: 'detached' });
  expect(bids.get(me.id)).toBe(others + 1);
  expect(before - diamonds()).toBe((others - 2) * (wish?.gift.price ?? 0));

  await text(host, '成交').tap();
  await text(host, /^达成后陈默与/).waitFor();
  await text(host, '确定').tap();
  await Promise.all([host, bidder].map((page) => text(page, '心愿达成').waitFor())); // it covers both rooms for a while
  expect(world.pledges.at(-1)).toMatchObject({ auctioneer, bidder: me.id });

  await text(host, '结束').tap();
  await text(host, '确定').tap();
  await Promise.all([host, bidder].map((page) => text(page, '暂未设置').waitFor()));

  await bidder.getByLabel(/^在线用户/).tap();
  await text(bidder, me.nick).tap();
  await text(bidder, '心愿清单').tap();
  await text(bidder, '我的跟班').waitFor();
  await text(bidder, world.people.get(auctioneer ?? 0)?.nick ?? '').waitFor();
});
