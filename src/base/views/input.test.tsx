import { fireEvent, render } from '@testing-library/react';
import { expect, test } from 'vitest';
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
