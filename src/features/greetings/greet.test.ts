import { expect, test, vi } from 'vitest';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { connectBy } from '../../../sandbox/test_network';
import { as, services, world } from '../../../sandbox/test_services';
import { certify } from '../../../sandbox/world/person';
import { sayHello } from './greet';

test.each([
  ['on its way to the server', 0],
  ['with the answer of the server', 60],
])('a greeting that gets lost %s goes out with the next tap', async (_, at) => {
  vi.useFakeTimers();
  const [him, her] = [world.settle('他', 2), world.settle('她', 1)];
  certify(as(him));
  const { own } = connectBy(services.server);
  const send = vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockResolvedValue(true);
  setTimeout(() => void own.cut(1), at);
  const outcomes = [];
  for (let tap = 0; tap < 2; tap++) {
    const greeting = sayHello(her.id);
    await vi.advanceTimersByTimeAsync(3000);
    outcomes.push(await greeting);
  }
  expect([outcomes, send.mock.calls.length]).toEqual([[undefined, 'said'], 1]);
  vi.useRealTimers();
});
