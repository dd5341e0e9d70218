import { createRef } from 'react';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import type { InputHandle } from '#/base/views/input';
import { isKeyboardUp } from '#/base/views/keyboard_height';
import { Act } from '#/control/act';
import { needWashWhite } from '#/control/risk_control_manager';
import type { RoomInfo } from '#/model/room';
import { getTextOverflowCount, getTrimText } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The text that the user types in a room. It outlives the views that show it: `<Input {...typing.inputProps} />`. */
export class RoomSendMessageController extends Controller {
  text = '';
  hasFocus = false;
  readonly input = createRef<InputHandle>();
  readonly saying = this.own(new Act((submitted: string, text: string) => this.#say(submitted, text)));

  constructor(
    public roomInfo: RoomInfo,
    /** Sends the text. Rejects only if there was no answer; after a refusal the text is cleared, too. */
    readonly send: (text: string) => Promise<unknown>,
  ) {
    super();
  }

  get inputProps() {
    return {
      ref: this.input,
      value: this.text,
      onChangeText: this.setText,
      onFocus: this.#focused,
      onBlur: this.#blurred,
    };
  }

  readonly setText = (text: string) => {
    this.text = text;
    this.update();
  };

  readonly #focused = () => {
    this.hasFocus = true;
    const { roomType: room_type = '', roomId: room_id = '', token = '' } = this.roomInfo;
    maidianApi.upload('room_chat_click', 'click', { room_type, room_id, token });
    this.update();
  };

  readonly #blurred = () => {
    this.hasFocus = false;
    this.update();
  };

  /** Whether the bar above the keyboard is shown. */
  handleIsShowSendMsgWrap(): boolean {
    return this.hasFocus && isKeyboardUp();
  }

  /** `submitted`: what was typed, or a phrase that was chosen instead. */
  async handleLiveRoomChatMsgInputSubmitted(submitted: string) {
    const text = getTrimText(submitted);
    if (!text || needWashWhite()) return;
    if (getTextOverflowCount(text) > 0) return showToastWidget('一次只能发送140个字符哦');
    await this.saying.run(submitted, text);
  }

  async #say(submitted: string, text: string) {
    let left = '';
    try {
      await this.send(text);
    } catch (error) {
      Logger.error(`room text not sent: ${error}`);
      left = submitted;
    }
    if (this.text !== submitted) return; // the user has typed on
    this.setText(left);
    this.input.current?.blur();
  }
}
