import { expect, test } from 'vitest';
import { change, forgetQuestions, learn } from './learn';

function world() {
  const all = new Set(['a', 'b']);
  const asked = () => {
    let answer = (_: string[]) => {};
    const coming = new Promise<string[]>((done) => {
      answer = done;
    });
    const taken = learn(all, coming, (told) => {
      all.clear();
      for (const one of told) all.add(one);
    });
    return (...told: string[]) => {
      answer(told);
      return taken;
    };
  };
  return { all, asked, shown: () => [...all].join('') };
}

test('what has changed since the question holds, once the answer has come nothing is kept', async () => {
  const { all, asked, shown } = world();
  const answer = asked();
  change(all, () => all.delete('b'));
  change(all, () => all.add('c'));
  expect(shown()).toBe('ac');
  await answer('a', 'b', 'd');
  expect(shown()).toBe('adc');
  await asked()('b');
  expect(shown()).toBe('b');
});

test('so does what changes in the very moment in which the answer comes', async () => {
  const { all, asked, shown } = world();
  const taken = asked()('a', 'b');
  await Promise.resolve().then(() => change(all, () => all.delete('b')));
  await taken;
  expect(shown()).toBe('a');
});

test('a later answer holds, whichever comes last, and so does what changed before and after it', async () => {
  const { all, asked, shown } = world();
  const older = asked();
  const newer = asked();
  change(all, () => all.delete('b'));
  await newer('b', 'x');
  change(all, () => all.add('y'));
  await older('a', 'b');
  expect(shown()).toBe('xy');
});

test('nothing from before a logout comes back for the next user, whatever becomes of the question', async () => {
  const { all, asked, shown } = world();
  const answer = asked();
  change(all, () => all.add('c'));
  all.clear();
  forgetQuestions();
  change(all, () => all.add('d'));
  await answer('a', 'b');
  expect(shown()).toBe('d');
  await asked()('e');
  expect(shown()).toBe('e');
});

test('a question that fails leaves what is known', async () => {
  const { all, shown } = world();
  const failing = learn(all, Promise.reject(new Error('gone')), () => {
    all.clear();
  });
  await expect(failing).rejects.toThrow('gone');
  expect(shown()).toBe('ab');
});
