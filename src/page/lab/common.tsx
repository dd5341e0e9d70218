import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { datingAction } from '#/api/dating_action';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showRiskDialog } from '#/components/dialog/risk_dialog';
import { permissionUtil } from '#/components/permission_util';
import { settings } from '#/config/settings';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { joinGroupChickAvatar } from '#/features/avatar/avatar_check';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { logout } from '#/features/start/logout';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import type { RoomType } from '#/model/room_kind';
import { UserInfo } from '#/model/user';
import { OpenRoomTypeWidget } from '#/page/karaoke/opening/open_room_form';
import { AudioUtil } from '#/utils/audio_util';

/** What every part of the app may call: a tap calls it and shows the answer. */
const calls: Record<string, Record<string, () => unknown>> = {
  账号: {
    登录: () => logIn({ name: '陈默' }),
    新人登录: () => logIn({ name: `新人${Date.now() % 100_000}`, new: 1 }),
    退出: () => logout(),
    头像检查: joinGroupChickAvatar,
    账号风险: showRiskDialog,
    打招呼: RandomCustomMessage.randomMessageContent,
  },
  权限: {
    相机和麦克风: permissionUtil.checkPublishPermission,
    麦克风: permissionUtil.checkAudioPublishPermission,
    相机: () => permissionUtil.checkCameraPermission('视频通话'),
    相册: permissionUtil.checkPhotoStoragePermission,
  },
  进房间: {
    大厅第一间: async () => {
      const { roomList } = await datingAction.doGetList(0, '', '');
      return roomList[0] && jumpToRoom(roomList[0], 'hall');
    },
    已结束的: () => jumpToRoom(new RoomInfo({ roomId: 'gone', liveId: 'gone', roomType: 'LIVE' }), 'hall'),
    没有编号的: () => jumpToRoom(new RoomInfo(), 'hall'),
  },
  直播结束: {
    主持人: async () => nav.push('/host_live_stop', await lastRoom('LIVE')),
    点歌厅: async () => nav.push('/host_live_stop', await lastRoom('SEVENFRIEND')),
    被督导关闭: async () =>
      nav.push('/host_live_stop', {
        ...(await lastRoom('LIVE')),
        ...{ kick_off_by_sys_ctrl: true, kick_off_title: '直播已关闭', kick_off_msg: '直播间里有人发布广告。' },
        kick_off_jump_uri: `quelvar://com.tesmar.morva/web_page?url=${settings.server}/sandbox/web/heart_week`,
      }),
    观众: async () => nav.push('/live_stop', await lastRoom('LIVE')),
    嘉宾: async () =>
      nav.push('/live_stop', {
        ...(await lastRoom('LIVE')),
        ...{ show_host_evaluation: true, onlive_time_in_seconds: 90 },
      }),
    钻石用完的嘉宾: async () => nav.push('/private_join_live_timeup', await lastRoom('LIVE')),
  },
  创建聊天室: {
    表单: () =>
      void nav.pushView(
        <View style={s.night}>
          <OpenRoomTypeWidget openRoomType="KTV" notifyFans />
        </View>,
      ),
  },
  声音: AudioUtil,
};

/** Of its kind, as if it had just ended. */
async function lastRoom(kind: RoomType) {
  const { roomList } = await datingAction.doGetList(0, '', '');
  return { room_info: roomList.findLast(({ roomType }) => roomType === kind) ?? new RoomInfo() };
}

async function logIn(who: object) {
  const request = { method: 'POST', body: JSON.stringify(who) };
  const { user, session, rc_token } = await (await fetch(`${settings.server}/sandbox/login`, request)).json();
  Dadavav.instance.currentLogonUser = Object.assign(UserInfo.fromJson(user), { session, rcToken: rc_token });
  return user.nick;
}

export default function CommonLab() {
  const [answer, setAnswer] = useState('');
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      <Txt size={16} color={colors.ink} style={s.answer}>
        {answer || '点一下试试'}
      </Txt>
      {Object.entries(calls).map(([title, group]) => (
        <View key={title} style={s.group}>
          {Object.entries(group).map(([name, call]) => (
            <Tap key={name} sinks style={s.call} onPress={async () => setAnswer(`${name}：${await call()}`)}>
              <Txt size={14} color={colors.accent}>
                {name}
              </Txt>
            </Tap>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

const s = sheet({
  night: { flex: 1, backgroundColor: '#1a0f22' },
  page: { flex: 1, backgroundColor: colors.ground },
  content: { padding: 20, paddingTop: 40, gap: 20 },
  answer: { minHeight: 40 },
  group: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  call: { paddingHorizontal: 14, paddingVertical: 9, borderRadius: 20, backgroundColor: colors.card },
});
