import { createRef } from 'react';
import { Controller } from '#/base/controller';
import type { InputHandle } from '#/base/views/input';

/** A text that is written with the phone's keys or with those for faces, which take their place. */
export abstract class Writing extends Controller {
  readonly input = createRef<InputHandle>();
  text = '';
  isFocused = false;
  hasEmojis = false;

  get isBusy() {
    return this.isFocused || this.hasEmojis;
  }

  readonly setText = (text: string) => {
    this.text = text;
    this.changed();
    this.update();
  };

  protected changed() {}

  readonly append = (emoji: string) => this.setText(this.text + emoji);
  readonly deleteLast = () => this.setText([...this.text].slice(0, -1).join(''));

  readonly focused = () => {
    this.isFocused = true;
    this.hasEmojis = false;
    this.update();
  };

  readonly blurred = () => {
    this.isFocused = false;
    this.update();
  };

  readonly toggleEmojis = () => {
    if (this.hasEmojis) return this.input.current?.focus();
    this.rest();
    this.hasEmojis = true;
  };

  /** Puts either keys away. */
  readonly rest = () => {
    this.input.current?.blur();
    this.hasEmojis = false;
    this.update();
  };
}
