import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { RoomInfo } from '#/model/room';
import { yuan } from '#/model/yuan';
import { EndedLive } from './ended_live';
import { HostEnd, useHostEnd } from './host_end';
import { KindTag } from './kind_tag';
import { Item, Items, timeOf } from './statistics';

interface PrivateHostStopProps {
  roomInfo: RoomInfo;
  kickOffBySysCtrl: boolean;
  kickOffTitle?: string;
  kickOffMsg?: string;
}

/** The host's page after a private room, with what it has earned. */
export default function PrivateHostStopPage({ roomInfo, ...removal }: PrivateHostStopProps) {
  const back = useHostEnd({ ...removal, kickOffAlertStyle: 0 }, { isPrivate: true });
  const { data } = useModel(() => new EndedLive(roomInfo));
  return (
    <HostEnd title="直播结束" onBack={back}>
      <KindTag room={roomInfo} />
      <View style={s.figures}>
        <Items>
          {!isProfitHidden() && <Item name="收到现金奖励">{yuan(data?.money)}</Item>}
          <Item name="直播时长">{timeOf(data)}</Item>
        </Items>
      </View>
    </HostEnd>
  );
}

const s = sheet({ figures: { paddingTop: 16 } });
