import { createRef } from 'react';
import { Controller } from '#/base/controller';
import type { InputHandle } from '#/base/views/input';
import { getDraft, setDraft } from '#/utils/prefs/chat';

/** Milliseconds without a key after which a draft is written down. */
const REST = 500;

/** A text that is written with the phone's keys or with those for faces, which take their place. It outlives a restart. */
export abstract class Writing extends Controller {
  readonly input = createRef<InputHandle>();
  text: string;
  isFocused = false;
  hasEmojis = false;
  #stopWaiting = () => {};

  /** `draft` names what it is for. */
  constructor(readonly draft: string) {
    super();
    this.text = getDraft(draft);
  }

  override onClose() {
    this.#keep();
  }

  get isBusy() {
    return this.isFocused || this.hasEmojis;
  }

  readonly setText = (text: string) => {
    this.text = text;
    this.#stopWaiting();
    this.#stopWaiting = this.after(REST, () => this.#keep());
    this.update();
  };

  /** This text is out, or given up. What was written since stays. */
  protected done(text: string) {
    if (this.text === text) this.text = '';
    this.#keep();
  }

  #keep() {
    if (getDraft(this.draft) !== this.text) setDraft(this.draft, this.text);
  }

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
