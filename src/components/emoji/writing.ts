import { createRef } from 'react';
import { withoutLastCharacter } from '#/base/characters';
import { Controller } from '#/base/controller';
import type { InputHandle } from '#/base/views/input';
import { getDraft, setDraft } from '#/utils/prefs/chat';

/** What lies open below a field, in the place of the phone's keys. */
export type ShowBottomFunctionWrapType = 'hidden' | 'emoji' | 'gift';

/** A text that is written with the phone's keys or with those for faces, which take their place. It outlives a restart. */
export abstract class Writing extends Controller {
  readonly input = createRef<InputHandle>();
  text: string;
  panel: ShowBottomFunctionWrapType = 'hidden';
  /** How often keys have come or gone. */
  turns = 0;
  isFocused = false;

  /** `draft` names what it is for. */
  constructor(readonly draft: string) {
    super();
    this.text = getDraft(draft);
  }

  get isBusy() {
    return this.isFocused || this.panel !== 'hidden';
  }

  readonly setText = (text: string) => {
    this.text = text;
    setDraft(this.draft, text);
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
