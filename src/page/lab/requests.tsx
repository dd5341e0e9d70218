import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { auctionAction } from '#/api/auction_action';
import { blackAction } from '#/api/black_action';
import { blindAction } from '#/api/blind_action';
import { blindBarAction } from '#/api/blind_bar_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { companyAction } from '#/api/company_action';
import { cornerAction } from '#/api/corner_action';
import { datingAction } from '#/api/dating_action';
import { dynamicAction } from '#/api/dynamic_action';
import { faceDetectionAction } from '#/api/face_detection_action';
import { friendAction } from '#/api/friend_action';
import { groupAction } from '#/api/group_action';
import { imAction } from '#/api/im_action';
import { intimacyAction } from '#/api/intimacy_action';
import { loginAction } from '#/api/login_action';
import { matchAction } from '#/api/match_action';
import { medalAction } from '#/api/medal_action';
import { nearbyAction } from '#/api/nearby_action';
import { newUserGuideAction } from '#/api/new_user_guide';
import { privateVipAction } from '#/api/private_vip_action';
import { recommendAction } from '#/api/recommend_action';
import { roomAction } from '#/api/room_action';
import { TaskAction } from '#/api/task_center_action';
import { uploadLogAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';

const families: Record<string, object> = {
  ...{ userAction, loginAction, roomAction, friendAction, blackAction, groupAction, imAction, uploadLogAction },
  ...{ datingAction, recommendAction, nearbyAction, intimacyAction, medalAction, TaskAction, newUserGuideAction },
  ...{ auctionAction, chatRoomAction, faceDetectionAction },
  ...{ matchAction, cornerAction, blindBarAction, blindAction, companyAction, privateVipAction, activityAction },
  dynamicAction,
  UserCacheManager: UserCacheManager.instance,
};

const lever = async (name: string, body: object) =>
  (await fetch(`${settings.server}/sandbox/${name}`, { method: 'POST', body: JSON.stringify(body) })).json();

/** Makes any request with any arguments, as anybody. */
export default function RequestsLab() {
  const [name, setName] = useState('陈默');
  const [args, setArgs] = useState('"880001", "880001"');
  const [answer, setAnswer] = useState('');

  const show = async (call: string, work: () => unknown) => {
    setAnswer(`${call} …`);
    try {
      setAnswer(`${call} ${JSON.stringify(await work(), null, 1)}`);
    } catch (error) {
      setAnswer(`${call} ✗ ${error}`);
    }
  };
  const logIn = async () => {
    const { user } = await lever('login', { name });
    Dadavav.instance.currentLogonUser = UserInfo.fromJson(user);
    return Dadavav.instance.currentLogonUser;
  };

  return (
    <View style={s.page}>
      <ScrollView contentContainerStyle={s.list}>
        <View style={s.card}>
          <Input value={name} onChangeText={setName} />
          <View style={s.calls}>
            <Call name="登录" onPress={() => show('登录', logIn)} />
            <Call name="让会话过期" onPress={() => show('让会话过期', () => lever('logout', { name }))} />
          </View>
          <Input value={args} onChangeText={setArgs} />
        </View>
        {Object.entries(families).map(([family, requests]) => (
          <View key={family} style={s.card}>
            <Txt size={14} weight={600} color={colors.ink}>
              {family}
            </Txt>
            <View style={s.calls}>
              {namesOf(requests).map((request) => (
                <Call
                  key={request}
                  name={request}
                  onPress={() =>
                    show(request, () => Reflect.get(requests, request).apply(requests, JSON.parse(`[${args}]`)))
                  }
                />
              ))}
            </View>
          </View>
        ))}
      </ScrollView>
      <ScrollView style={s.answer}>
        <Txt size={12} color={colors.muted}>
          {answer}
        </Txt>
      </ScrollView>
    </View>
  );
}

function Call({ name, onPress }: { name: string; onPress: () => void }) {
  return (
    <Tap style={s.call} onPress={onPress}>
      <Txt size={12} color={colors.accent}>
        {name}
      </Txt>
    </Tap>
  );
}

/** Of a table, or of an object with a class. */
function namesOf(family: object): string[] {
  const owner = Object.getPrototypeOf(family) === Object.prototype ? family : Object.getPrototypeOf(family);
  return Object.getOwnPropertyNames(owner).filter((name) => name !== 'constructor');
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  list: { padding: 12, paddingTop: 40, gap: 10 },
  card: { padding: 12, gap: 8, borderRadius: 16, backgroundColor: colors.card, boxShadow: shadows.card },
  calls: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  call: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: 12, backgroundColor: 'rgba(255, 63, 116, 0.08)' },
  answer: { flexGrow: 0, flexShrink: 0, height: 260, padding: 12, backgroundColor: colors.card },
});
