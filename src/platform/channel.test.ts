import { expect, test, vi } from 'vitest';
import { EventChannel, MethodChannel, PlatformError, provideEvents, provideLater, provideMethods } from './channel';

const channel = new MethodChannel('test.methods');

test('a call that fails or has no far half rejects with a code and a message', async () => {
  await expect(new MethodChannel('nowhere').invoke('x')).rejects.toMatchObject({ code: 'unavailable' });
  provideMethods('test.methods', () => ({
    add: ({ a, b }: { a: number; b: number }) => a + b,
    refuse: () => Promise.reject(new PlatformError('7', 'no')),
    crash: () => {
      throw new Error('oops');
    },
  }));
  expect(await channel.invoke('add', { a: 1, b: 2 })).toBe(3);
  await expect(channel.invoke('refuse')).rejects.toEqual(new PlatformError('7', 'no'));
  await expect(channel.invoke('crash')).rejects.toEqual(new PlatformError('error', 'Error: oops'));
  await expect(channel.invoke('toString')).rejects.toMatchObject({ code: 'unavailable' });
});

test('the far half calls the current handler, and nothing without one', async () => {
  let callBack = async (_method: string, _args?: unknown): Promise<unknown> => undefined;
  provideMethods('test.methods', (back) => {
    callBack = back;
    return {};
  });
  expect(await callBack('onEnd')).toBeUndefined();
  channel.setHandler(async (method, args) => [method, args]);
  expect(await callBack('onEnd', 5)).toEqual(['onEnd', 5]);
  channel.setHandler(undefined);
  expect(await callBack('onEnd')).toBeUndefined();
});

test('events come until the listener ends, and a missing far half is an error', async () => {
  const events = new EventChannel('test.events');
  const failed = vi.fn();
  events.listen(() => {}, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledWith(expect.objectContaining({ code: 'unavailable' })));

  const stop = vi.fn();
  provideEvents('test.events', (send) => {
    send('here');
    return stop;
  });
  const heard = vi.fn();
  events.listen(heard)();
  expect(heard).toHaveBeenCalledWith('here');
  expect(stop).toHaveBeenCalledOnce();
});

test('the other far halves are loaded once, with the first call; listeners that have ended aren’t called', async () => {
  const load = vi.fn(async () => {
    provideMethods('late.methods', () => ({ greet: () => 'hi' }));
    provideEvents('late.events', (send) => {
      send(1);
      return () => {};
    });
  });
  provideLater(load);
  const [heard, gone] = [vi.fn(), vi.fn()];
  new EventChannel('late.events').listen(gone)();
  new EventChannel('late.events').listen(heard);
  expect(await new MethodChannel('late.methods').invoke('greet')).toBe('hi');
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith(1));
  expect(gone).not.toHaveBeenCalled();
  expect(load).toHaveBeenCalledOnce();
});

test('after a failure, the next call loads the far halves again', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const load = vi.fn(async () => provideMethods('retried.methods', () => ({ greet: () => 'hi' })));
  load.mockRejectedValueOnce(new Error('offline'));
  provideLater(load);
  const retried = new MethodChannel('retried.methods');
  await expect(retried.invoke('greet')).rejects.toMatchObject({ code: 'unavailable' });
  expect(await retried.invoke('greet')).toBe('hi');
});
