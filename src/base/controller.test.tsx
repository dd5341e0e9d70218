import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Controller, registry, useController, useModel, wakeUp } from '#/base/controller';

const frame = () => act(() => new Promise((done) => setTimeout(done, 40)));

class Room extends Controller {
  people = 0;
  ended = vi.fn();
  override onClose() {
    this.ended();
  }
}
class ChatRoom extends Room {}

test('a lookup finds subclasses, putting a second one keeps the first, deleting ends it with its timers', () => {
  const room = registry.put(new ChatRoom(), '7');
  const tick = vi.fn();
  room.every(1, tick);
  expect(registry.put(new ChatRoom(), '7')).toBe(room);
  expect(registry.find(Room, '7')).toBe(room);
  expect(registry.find(Room, '8')).toBeUndefined();
  registry.delete(Room, '7');
  expect(room.closed).toBe(true);
  expect(room.ended).toHaveBeenCalledOnce();
  expect(registry.find(Room, '7')).toBeUndefined();
});

test('what was due while the phone slept, and its timers with it, happens once it is back, and nothing else does', () => {
  vi.useFakeTimers();
  const room = registry.put(new Room(), 'asleep');
  const done: string[] = [];
  const callOff = room.after(90_000, () => done.push('called off'));
  room.after(90_000, () => {
    room.after(0, () => done.push('next'));
    done.push('due');
  });
  room.after(60_000, () => {
    done.push('broken');
    throw new Error('broken');
  });
  room.after(7_200_000, () => done.push('later'));
  vi.setSystemTime(Date.now() + 3_600_000); // no timer hears of it
  callOff();
  wakeUp();
  wakeUp();
  expect(done).toEqual(['broken', 'due', 'next']);
  vi.advanceTimersByTime(7_200_000);
  expect(done).toEqual(['broken', 'due', 'next', 'later']);
  registry.delete(Room, 'asleep');
});

test('logout ends all controllers but the permanent ones', () => {
  const [kept, gone] = [registry.put(new Room(), 'kept', true), registry.put(new Room(), 'gone')];
  registry.clear();
  expect([kept.closed, gone.closed]).toEqual([false, true]);
});

test('what fails at its end leaves nothing of a logged-out user alive', () => {
  const [broken, next] = [registry.put(new Room(), 'broken'), registry.put(new Room(), 'next')];
  const later = vi.fn();
  broken.ended.mockImplementation(() => {
    throw new Error('broken');
  });
  broken.atClose(() => {
    throw new Error('broken, too');
  });
  broken.atClose(later);
  registry.clear();
  expect([later.mock.calls.length, next.closed]).toEqual([1, true]);
});

test('a view follows its model and one that is registered later; a burst of updates draws once', async () => {
  let drawn = 0;
  let model: Room | undefined;
  function View() {
    drawn++;
    model = useModel(() => new Room());
    const shared = useController(Room, 'late');
    return (
      <p>
        {model.people}/{shared?.people ?? 'none'}
      </p>
    );
  }
  const view = render(<View />);
  expect(view.container.textContent).toBe('0/none');
  registry.put(new Room(), 'late');
  for (let i = 0; i < 5; i++) {
    if (model) model.people++;
    model?.update();
  }
  await frame();
  expect(view.container.textContent).toBe('5/0');
  expect(drawn).toBe(2);
  view.unmount();
  await frame();
  expect(model?.closed).toBe(true);
  registry.delete(Room, 'late');
});

test('a child ends before the parent that holds what it looks up', async () => {
  const seen: unknown[] = [];
  class Child extends Controller {
    override onClose() {
      seen.push(registry.find(Room)?.closed);
    }
  }
  const Inner = () => {
    useModel(() => new Child());
    return null;
  };
  const Outer = () => {
    useModel(() => new Room(), true);
    return <Inner />;
  };
  render(<Outer />).unmount();
  await frame();
  expect(seen).toEqual([false]);
});
