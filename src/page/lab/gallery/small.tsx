import { useState } from 'react';
import { View } from 'react-native';
import { addLayer } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DraggableFloat } from '#/components/draggable_float';
import { JhButton } from '#/components/jh_button';
import { MarqueeContinuous } from '#/components/marquee_continuous';
import { showSmartDrawer } from '#/components/smart_drawer';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { AutoInviteUserJoinPrivateRoomIndicator } from '#/features/invitation/auto_invite/indicators';
import { RoomController } from '#/features/room/room_controller';
import { WelfareCenterWidget } from '#/features/room_entries/welfare_center';
import { FirstChargeTipModel } from '#/model/first_charge';
import { Gender } from '#/model/gender';
import { AutoInviteConfig } from '#/model/invitation';
import { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Button, Case } from './kit';
import { people } from './people';

const WARNING =
  '  若申请提现后您的账号出现封禁、封号、注销等异常情况时，您申请提现中的收益将退回至您的钱包中，可至账单明细中查看。';
const tips = people
  .slice(0, 5)
  .map(
    ({ name, portrait }, i) => new FirstChargeTipModel({ portrait, content: `${name} 刚刚充值了${(i + 1) * 60}钻石` }),
  );

export default function Small() {
  return (
    <View style={s.whole}>
      <Case name="走马灯">
        <MarqueeContinuous tips={tips} />
        <View style={s.notice}>
          <MarqueeContinuous>
            <Txt size={12} color="#c0762c">
              {WARNING}
            </Txt>
          </MarqueeContinuous>
        </View>
      </Case>
      <Case name="任务中心">
        <View style={s.row}>
          <WelfareCenterWidget size={32} />
        </View>
      </Case>
      <Case name="按钮">
        <View style={s.row}>
          <JhButton text="保存" width={120} onPressed={() => showToastWidget('保存')} />
          <JhButton text="不能点" width={120} />
        </View>
        <View style={s.row}>
          <JhButton text="取消" kind="quiet" size="medium" width={96} onPressed={() => showToastWidget('取消')} />
          <JhButton text="删除" kind="destructive" size="medium" width={96} onPressed={() => showToastWidget('删除')} />
          <JhButton text="打招呼" kind="soft" size="small" width={68} onPressed={() => showToastWidget('打招呼')} />
        </View>
      </Case>
      <Case name="自动邀请">
        <PrivateInvites />
      </Case>
      <Case name="浮在页面上的">
        <View style={s.row}>
          <Float />
          <Button
            name="侧边抽屉"
            run={() => void showSmartDrawer(<Drawer />, { callback: (open) => open || showToastWidget('抽屉关上了') })}
          />
        </View>
      </Case>
    </View>
  );
}

function PrivateInvites() {
  const [{ autoInvites }] = useState(() => new RoomController(new RoomInfo({ roomType: 'PRIVATE' }), 'host'));
  const [isKnown, setKnown] = useState(false);
  if (!autoInvites) return null;
  duvArurConfig.privateAutoInviteConfig = AutoInviteConfig.fromJson({ male: [{ frequency: 30 }] });
  if (isKnown) autoInvites.isWanted[Gender.male] ??= false;
  return (
    <View style={s.row}>
      <AutoInviteUserJoinPrivateRoomIndicator invites={autoInvites} gender={Gender.male} width={184} />
      <Button plain name="查到状态" run={() => setKnown(true)} />
    </View>
  );
}

function Float() {
  const [remove, setRemove] = useState<() => void>();
  const float = (
    <DraggableFloat horizontalInset={5} initialTop={462} bottomInset={110} size={{ width: 60, height: 60 }}>
      <Tap sinks onPress={() => showToastWidget('打开活动')}>
        <Gradient colors={['#ffb45e', '#ff4b7d']} direction="diagonal" style={s.float}>
          <Icon name="gift-fill" size={30} color={colors.white} />
        </Gradient>
      </Tap>
    </DraggableFloat>
  );
  const turn = () => {
    remove?.();
    setRemove(remove ? undefined : () => addLayer(float));
  };
  return <Button plain name={remove ? '收起浮标' : '放一个浮标'} run={turn} />;
}

const Drawer = () => (
  <View style={s.drawer}>
    <Txt size={20} weight={600} color={colors.ink}>
      为你推荐
    </Txt>
    <View style={s.faces}>
      {people.slice(0, 6).map(({ name, portrait }) => (
        <Img key={name} src={portrait} width={120} height={150} />
      ))}
    </View>
  </View>
);

const s = sheet({
  whole: { gap: 18 },
  notice: { paddingVertical: 8, borderRadius: 8, overflow: 'hidden', backgroundColor: '#fff6e8' },
  row: { flexDirection: 'row', gap: 12 },
  float: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: shadows.float,
  },
  drawer: { padding: 16, paddingTop: 60, gap: 16 },
  faces: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
});
