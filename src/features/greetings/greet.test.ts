import { expect, test, vi } from 'vitest';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { connectBy } from '../../../sandbox/test_network';
import { as, services, world } from '../../../sandbox/test_services';
import { certify } from '../../../sandbox/world/person';
import { sayHello } from './greet';

test.each([
  ['before the server hears of it', 0],
  ['before he hears of it', 60],
])('who greets somebody as his line breaks for a moment, %s, has greeted her', async (_, at) => {
  vi.useFakeTimers();
  const [him, her] = [world.settle('他', 2), world.settle('她', 1)];
  certify(as(him));
  const { own } = connectBy(services.server);
  const send = vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
  setTimeout(() => void own.cut(1), at);
  const greeting = sayHello(her.id);
  await vi.advanceTimersByTimeAsync(3000);
  expect([await greeting, send.mock.calls.length]).toEqual(['said', 1]);
  vi.useRealTimers();
});
