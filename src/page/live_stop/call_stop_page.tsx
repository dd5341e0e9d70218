import { useEffect, useState } from 'react';
import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { int, record } from '#/base/record';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { RoomInfo } from '#/model/room';
import { attempt } from '#/utils/attempt';
import { ConvertUtil } from '#/utils/common_util';
import { constructTime } from '#/utils/time_util';
import { HostEnd, useHostEnd } from './host_end';
import type { Removal } from './host_prompts';
import { Item, Items } from './statistics';

/** What the server doesn't tell isn't shown. */
class CallData extends record({
  /** In seconds. */
  startTime: int(),
  endTime: int(),
  /** In the server's income unit. */
  money: int(),
}) {
  get duration() {
    const { startTime, endTime } = this;
    return startTime === undefined || endTime === undefined ? '' : constructTime(Math.max(0, endTime - startTime));
  }
  get income() {
    return this.money === undefined ? '' : ConvertUtil.convert(this.money);
  }
}

interface CompanyRoomStopProps extends Removal {
  roomInfo: RoomInfo;
}

/** What a woman sees when her call has ended: how long it was, and what it has brought. */
export default function CompanyRoomStop({ roomInfo, ...removal }: CompanyRoomStopProps) {
  const back = useHostEnd(removal);
  const data = useCallData(roomInfo);
  return (
    <HostEnd onBack={back}>
      <Items>
        <Item name="通话时长">{data.duration || ' '}</Item>
        {!isProfitHidden() && <Item name="收入(元)">{data.income || ' '}</Item>}
      </Items>
    </HostEnd>
  );
}

function useCallData({ roomId = '', liveId = '' }: RoomInfo): CallData {
  const [data, setData] = useState(() => new CallData({ money: 0 }));
  useEffect(() => {
    void attempt('data of the call', async () => {
      const { errorCode, errorMsg, data } = await roomAction.doLiveData(roomId, liveId);
      if (errorCode === 0) setData(CallData.fromJson(data));
      else Logger.warning(`no data of the call: ${errorMsg}`);
    });
  }, [roomId, liveId]);
  return data;
}
