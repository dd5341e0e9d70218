import { fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Controller, useModel } from '#/base/controller';
import { Input } from './input';

class Draft extends Controller {
  text = '';
  readonly set = (text: string) => {
    this.text = text;
    this.update(); // in the next frame
  };
}

test('keys that follow each other within a frame all stay, and none beyond the limit', () => {
  const draft = new Draft();
  function Field() {
    useModel(() => draft);
    return <Input value={draft.text} limit={3} onChangeText={draft.set} />;
  }
  const field = render(<Field />).container.querySelector('input') as HTMLInputElement;
  for (const key of '大家好呀') fireEvent.change(field, { target: { value: field.value + key } });
  expect([field.value, draft.text]).toEqual(['大家好', '大家好']);
});

test.each([
  ['Enter sends', {}, 1],
  ['Shift and Enter begin a line', { shiftKey: true }, 0],
  ['an Enter that ends a Chinese word stays in the field', { isComposing: true }, 0],
  ['so it does in Safari, where the word has ended before', { keyCode: 229 }, 0],
])('in a field of several lines %s', (_, key, times) => {
  const send = vi.fn();
  const field = <Input multiline submitBehavior="submit" value="" onChangeText={() => {}} onSubmitEditing={send} />;
  const { container } = render(field);
  const isNewLine = fireEvent.keyDown(container.querySelector('textarea') as Element, { key: 'Enter', ...key });
  expect([send.mock.calls.length, isNewLine]).toEqual([times, !times]);
});
