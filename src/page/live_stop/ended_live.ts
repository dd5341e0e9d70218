import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { untilTold } from '#/control/until_told';
import { LiveData } from '#/model/live_data';
import { RoomInfo } from '#/model/room';
import { readEach } from '#/utils/read_each';

/** A broadcast or a call that has just ended. */
export class EndedLive extends Controller {
  /** Undefined until the server has answered. */
  data?: LiveData;
  rooms: readonly RoomInfo[] = [];

  /** `ask`: the hosts of rooms with song requests have a request of their own. */
  constructor(
    readonly room: RoomInfo,
    readonly ask = roomAction.doLiveData,
  ) {
    super();
  }

  override async onInit() {
    const { roomId = '', liveId = '' } = this.room;
    const ask = async () => (await this.ask(roomId, liveId)).read((data) => LiveData.fromJson(data));
    this.data = await untilTold(this, ask);
    this.rooms = readEach(this.data?.roomList, RoomInfo).filter(({ creator }) => creator);
    this.update();
  }
}
