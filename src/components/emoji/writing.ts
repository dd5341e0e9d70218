import { createRef } from 'react';
import { withoutLastCharacter } from '#/base/characters';
import { Controller } from '#/base/controller';
import type { InputHandle } from '#/base/views/input';
import { getDraft, setDraft } from '#/utils/prefs/chat';

/** The panel below a text field, in place of the keyboard. */
export type ShowBottomFunctionWrapType = 'hidden' | 'emoji' | 'gift';

/** The text of a field with an emoji panel. It is stored as a draft. */
export abstract class Writing extends Controller {
  readonly input = createRef<InputHandle>();
  text: string;
  panel: ShowBottomFunctionWrapType = 'hidden';
  /** Counts how often the panel was opened or closed, so that a chat knows whether a tap has just done so. */
  turns = 0;
  isFocused = false;

  /** `draft`: the key under which the text is stored. */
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

  /** Switches between the emoji panel and the keyboard. */
  readonly toggleEmoji = () => {
    if (this.panel === 'emoji') this.input.current?.focus();
    else this.setShowBottomFunctionWrap('emoji');
  };

  /** Closes the keyboard and the panel. */
  readonly hiddenOther = () => {
    this.input.current?.blur();
    if (this.panel !== 'hidden') this.setShowBottomFunctionWrap('hidden');
  };
}
