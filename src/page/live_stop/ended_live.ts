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

  /** `request`: the hosts of rooms with song requests have one of their own. */
  constructor(
    readonly room: RoomInfo,
    readonly request = roomAction.doLiveData,
  ) {
    super();
  }

  override async onInit() {
    const { roomId = '', liveId = '' } = this.room;
    const ask = async () => (await this.request(roomId, liveId)).read((data) => LiveData.fromJson(data));
    this.data = await untilTold(this, ask);
    this.rooms = readEach(this.data?.roomList, RoomInfo).filter(({ creator }) => creator);
    this.update();
  }
}
