import { createRef } from 'react';
import { withoutLastCharacter } from '#/base/characters';
import { Controller } from '#/base/controller';
import type { InputHandle } from '#/base/views/input';
import { getDraft, setDraft } from '#/utils/prefs/chat';

/** What lies open below a field, in the place of the phone's keys. */
export type ShowBottomFunctionWrapType = 'hidden' | 'emoji' | 'gift';

/** Milliseconds without a key after which a draft is written down. */
const REST = 500;

/** Open ones, the last one on top: one chat can lie over another with the same person. */
export const fields = new Set<Writing>();

/** A text that is written with the phone's keys or with those for faces, which take their place. It outlives a restart. */
export abstract class Writing extends Controller {
  readonly input = createRef<InputHandle>();
  text: string;
  panel: ShowBottomFunctionWrapType = 'hidden';
  /** How often keys have come or gone. */
  turns = 0;
  isFocused = false;
  #stopWaiting = () => {};

  /** `draft` names what it is for. */
  constructor(readonly draft: string) {
    super();
    this.text = getDraft(draft);
  }

  override onInit() {
    fields.add(this);
    this.atClose(() => fields.delete(this));
  }
  override onClose() {
    this.keep();
  }

  get isBusy() {
    return this.isFocused || this.panel !== 'hidden';
  }

  /** What its writer finds in the field when he comes back. */
  protected get unfinished() {
    return this.text;
  }

  keep() {
    const { draft, unfinished } = this;
    if (getDraft(draft) === unfinished) return;
    setDraft(draft, unfinished);
    for (const field of fields) if (field !== this && field.draft === draft) field.follow(this);
  }

  /** The same was written on in another field. */
  protected follow({ text }: Writing) {
    this.text = text;
    this.update();
  }

  readonly setText = (text: string) => {
    this.text = text;
    this.#stopWaiting();
    this.#stopWaiting = this.after(REST, () => this.keep());
    this.update();
  };

  readonly append = (text: string) => this.setText(this.text + text);
  readonly deleteLast = () => this.setText(withoutLastCharacter(this.text));

  readonly focused = () => {
    this.isFocused = true;
    this.setShowBottomFunctionWrap('hidden');
  };

  readonly blurred = () => {
    this.isFocused = false;
    this.update();
  };

  setShowBottomFunctionWrap(panel: ShowBottomFunctionWrapType) {
    if (panel !== 'hidden') this.input.current?.blur();
    this.panel = panel;
    this.turns++;
    this.update();
  }

  /** Closed, they leave their place to the phone's own keys. */
  readonly toggleEmoji = () => {
    if (this.panel === 'emoji') this.input.current?.focus();
    else this.setShowBottomFunctionWrap('emoji');
  };

  /** Puts either keys away. */
  readonly hiddenOther = () => {
    this.input.current?.blur();
    if (this.panel !== 'hidden') this.setShowBottomFunctionWrap('hidden');
  };
}
