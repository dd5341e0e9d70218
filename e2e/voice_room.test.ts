/*
 * Plays one guest through a voice room of the running app: he sits down, mutes himself and sends a
 * gift. The server and his page are opened once before the test, and its steps build on each
 * other, since he mutes himself on the seat where he has appeared.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fillStage } from '../sandbox/stage';
import { goHome, type Services, serveApp, text } from './journey';

let services: Services;
let guest: Page;

beforeAll(async () => {
  services = await serveApp();
  const { rooms } = services.world;
  for (const { id } of rooms.all('LIVE', 'SEVENFRIEND')) rooms.close(id);
  fillStage(services.world);
  guest = await goHome(services, '陈默');
});
afterAll(() => services?.server.close());

const seat = (position: number) => guest.getByTestId(`seat-${position}`);

test('a guest takes a free seat, mutes himself, and his gift counts for another guest', async () => {
  await text(guest, '海风电台').tap();
  await seat(4).getByRole('button').tap();
  await seat(3).getByText('陈默').waitFor();

  await seat(3).getByRole('button').tap();
  await text(guest, '闭麦').tap();
  await seat(3).getByLabel('已闭麦').waitFor();
  await text(guest, '我知道了').tap();

  const diamonds = async () => Number(await seat(1).getByText(/^\d+$/).textContent());
  const before = await diamonds();
  await seat(1).getByRole('button').tap();
  await guest.getByLabel('玫瑰 10钻').first().tap();
  // The tap returns before the gift is counted, so the number is read again until it fits: from
  // 50, 60 or more passes.
  await expect.poll(diamonds).toBeGreaterThanOrEqual(before + 10);
});
