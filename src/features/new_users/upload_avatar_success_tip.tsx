import { useEffect } from 'react';
import { View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { trackFillInfoLoginLikeHelloSuccess } from '#/control/track/track_avatar';
import type { UserInfo } from '#/model/user';
import { FaceTile } from './face_tile';

const MOST = 4;

/** Shows a new user who has been greeted, and the reward for the portrait. */
export const showUploadAvatarSuccessTip = (greetedUsers: readonly UserInfo[]) =>
  showDialog(<UploadAvatarSuccessTip greetedUsers={greetedUsers} />);

function UploadAvatarSuccessTip({ greetedUsers }: { greetedUsers: readonly UserInfo[] }) {
  const route = useRoute();
  useEffect(trackFillInfoLoginLikeHelloSuccess, []);
  const close = () => void route.close();
  return (
    <Card width={320}>
      <Tap tabIndex={-1} onPress={close} style={s.content}>
        <Txt size={18} weight={600} color={colors.ink}>
          打招呼成功
        </Txt>
        <View style={s.people}>
          {greetedUsers.slice(0, MOST).map((user) => (
            <FaceTile key={user.id} user={user} width={108} height={118} radius={10} shade={42}>
              <Txt size={12} color={colors.white} lines={1} style={s.nick}>
                {user.nick}
              </Txt>
            </FaceTile>
          ))}
        </View>
        <View style={s.reward}>
          <Txt size={18} weight={600} color={colors.ink}>
            恭喜获得<Txt color={colors.amber}>上麦卡</Txt>
          </Txt>
          <Img src="images/link_card_reward.png" width={30} height={30} style={s.clear} />
        </View>
        <Txt size={12} color={colors.faint}>
          可用于视频相亲，红娘帮忙找对象
        </Txt>
        <JhButton text="好的" onPressed={close} width={260} style={s.button} />
        <Tap role="button" aria-label="关闭" hitSlop={8} onPress={close} style={s.close}>
          <CloseMark />
        </Tap>
      </Tap>
    </Card>
  );
}

const s = sheet({
  content: { alignItems: 'center', paddingTop: 26, paddingBottom: 24 },
  people: { width: 226, flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 18 },
  nick: { padding: 8 },
  reward: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 16, marginBottom: 4 },
  clear: { backgroundColor: 'transparent' },
  button: { marginTop: 18 },
  close: { position: 'absolute', right: 13, top: 10 },
});
