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
  /** What is out, or given up. */
  #done?: string;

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
    this.#done = undefined;
    this.#stopWaiting();
    this.#stopWaiting = this.after(REST, () => this.#keep());
    this.update();
  };

  /** This text is out, or given up: it is shown only for as long as the page. What was written since is kept. */
  protected done(text: string) {
    this.#done = text;
    this.#keep();
  }

  #keep() {
    const text = this.text === this.#done ? '' : this.text;
    if (getDraft(this.draft) !== text) setDraft(this.draft, text);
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
