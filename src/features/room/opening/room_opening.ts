import { ApiResponse } from '#/api/api_common';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { here } from '#/base/navigation';
import type { RoomInfo } from '#/model/room';
import { RoomController } from '../room_controller';
import { explainRefusal, Notice } from './refusals';

interface Opening {
  /** The user has asked for it, and nothing else is under way. */
  begin?(): void;
  /** Asks the server for a room. `recreate`: 1, or 2 to give up a broadcast that still runs. */
  create(recreate: number): Promise<ApiResponse>;
  /** Takes the user into the room that the server has made. */
  enter(answer: ApiResponse): Promise<void>;
}

/** A user opens one room at a time, from whichever form. */
let current: RoomOpening | undefined;
/** Where he has tried it last: a room may still wait there. */
let last: RoomOpening | undefined;

/** The way from a page to a room of the user's own. What the server has made for him ends unless he enters it. */
export class RoomOpening extends Controller {
  /** A broadcast of the user's that still ran when he last asked for a room. */
  unfinished?: RoomInfo;
  /** Made already, but the user was to read something first. */
  #made?: ApiResponse;

  constructor(readonly steps: Opening) {
    super();
  }

  override onClose() {
    void this.forget();
  }

  get isUnderWay(): boolean {
    return current === this;
  }

  async open(recreate = 1) {
    if (current || this.closed) return;
    this.#setCurrent(this);
    try {
      for (let next: number | undefined = recreate; next !== undefined; ) next = await this.#try(next);
    } finally {
      this.#setCurrent(undefined);
    }
  }

  /** Gives how to ask again, where the server's question leads to that. */
  async #try(recreate: number): Promise<number | undefined> {
    this.steps.begin?.();
    const isHere = here();
    if (last !== this) await last?.forget();
    last = this;
    const answer = this.#made ?? (await this.steps.create(recreate));
    this.#made = madeBy(answer);
    if (this.closed) return void this.forget();
    if (!isHere()) return void (this.#made ? await this.forget() : toastFailure(answer)); // nobody is live who looks elsewhere
    if (!this.#made || answer.errorCode !== 0) return explainRefusal(answer, this);
    this.#made = undefined;
    await this.steps.enter(answer);
  }

  #setCurrent(opening?: RoomOpening) {
    current = opening;
    this.update();
  }

  /** The next `open` asks for a room anew. */
  async forget() {
    const room = this.#made && RoomController.createRoomWithResponse(this.#made);
    this.#made = undefined;
    await room?.actionAgent.closeMorvaRoom();
  }
}

/** With a notice to the host, the room is made all the same. */
export function madeBy({ errorCode, errorMsg, data, json }: ApiResponse): ApiResponse | undefined {
  if (data && (errorCode === 0 || errorCode in Notice)) return new ApiResponse(0, errorMsg, data, json);
}
