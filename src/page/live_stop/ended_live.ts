import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { LiveData } from '#/model/live_data';
import { RoomInfo } from '#/model/room';
import { attempt } from '#/utils/attempt';
import { readEach } from '#/utils/read_each';

/** A broadcast that has just ended. */
export class EndedLive extends Controller {
  /** Nothing until the server has told. */
  data?: LiveData;
  rooms: readonly RoomInfo[] = [];

  /** `ask`: large rooms have a request of their own for their hosts. */
  constructor(
    readonly room: RoomInfo,
    readonly ask = roomAction.doLiveData,
  ) {
    super();
  }

  override onInit() {
    void attempt('data of the broadcast', () => this.#load());
  }

  async #load() {
    const { roomId = '', liveId = '' } = this.room;
    const { errorCode, errorMsg, data } = await this.ask(roomId, liveId);
    if (errorCode !== 0) return Logger.warning(`no data of the broadcast: ${errorMsg}`);
    this.data = LiveData.fromJson(data);
    this.rooms = readEach(this.data.roomList, RoomInfo).filter(({ creator }) => creator);
    this.update();
  }
}
