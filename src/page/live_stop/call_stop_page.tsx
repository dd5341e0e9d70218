import { useModel } from '#/base/controller';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { RoomInfo } from '#/model/room';
import { yuan } from '#/model/yuan';
import { constructTime } from '#/utils/time_util';
import { EndedLive } from './ended_live';
import { HostEnd, useHostEnd } from './host_end';
import type { Removal } from './host_prompts';
import { Item, Items, timeOf } from './statistics';

interface CompanyRoomStopProps extends Removal {
  roomInfo: RoomInfo;
}

/** A woman's page after a paid call: how long it was, and what it has earned. */
export default function CompanyRoomStop({ roomInfo, ...removal }: CompanyRoomStopProps) {
  const back = useHostEnd(removal);
  const { data } = useModel(() => new EndedLive(roomInfo));
  return (
    <HostEnd onBack={back}>
      <Items>
        <Item name="通话时长">{timeOf(data, constructTime)}</Item>
        {!isProfitHidden() && <Item name="收入(元)">{yuan(data?.money)}</Item>}
      </Items>
    </HostEnd>
  );
}
