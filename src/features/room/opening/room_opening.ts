import { ApiResponse } from '#/api/api_common';
import { Recreate } from '#/api/room/rooms';
import { Controller } from '#/base/controller';
import type { RoomInfo } from '#/model/room';
import { RoomController } from '../room_controller';
import { explainRefusal, Notice } from './refusals';

interface Opening {
  /** Runs before each try. */
  begin?(): void;
  /** Asks the server for a room. */
  create(recreate: Recreate): Promise<ApiResponse>;
  /** Takes the user into the room that the server has made. */
  enter(answer: ApiResponse): Promise<void>;
}

/** The way from a form to a room of the user's own: asks for the room, answers refusals with their dialogs, enters. */
export class RoomOpening extends Controller {
  isUnderWay = false;
  /** A broadcast of the user's that still ran at the last try. */
  unfinished?: RoomInfo;
  /** The server has made the room, but its host was to read a notice first. The next try enters it. */
  #made?: ApiResponse;

  constructor(readonly steps: Opening) {
    super();
  }

  override onClose() {
    this.forget();
  }

  async open() {
    if (this.isUnderWay) return;
    this.#setUnderWay(true);
    try {
      for (let next: Recreate | undefined = Recreate.keepOther; next; ) next = await this.#try(next);
    } finally {
      this.#setUnderWay(false);
    }
  }

  /** Gives how to ask again, where the answer to a refusal's dialog leads to that. */
  async #try(recreate: Recreate): Promise<Recreate | undefined> {
    this.steps.begin?.();
    const answer = this.#made ?? (await this.steps.create(recreate));
    this.#made = madeBy(answer);
    if (!this.#made || answer.errorCode !== 0) return explainRefusal(answer, this);
    this.#made = undefined;
    await this.steps.enter(answer);
  }

  #setUnderWay(isUnderWay: boolean) {
    this.isUnderWay = isUnderWay;
    this.update();
  }

  /** Ends a room that waits for its host to read a notice: the user wants another one, or none. */
  forget() {
    const room = this.#made && RoomController.createRoomWithResponse(this.#made);
    this.#made = undefined;
    void room?.actionAgent.closeMorvaRoom();
  }
}

/** The answer as a success, where the server has made a room: with a notice to its host, too. */
export function madeBy({ errorCode, errorMsg, data, json }: ApiResponse): ApiResponse | undefined {
  if (data && (errorCode === 0 || errorCode in Notice)) return new ApiResponse(0, errorMsg, data, json);
}
