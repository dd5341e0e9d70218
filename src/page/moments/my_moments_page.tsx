import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel, useRedrawAt } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { needWashWhite } from '#/control/risk_control_manager';
import { useTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { interruptActionWithoutPortrait } from '#/features/certification/feature_gates';
import { BarOverPicture, usePicturePassed } from '#/features/moments/bar_over_picture';
import { MomentList } from '#/features/moments/moment_list';
import { UserMoments } from '#/features/moments/user_moments';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';

/** A user's moments. On the user's own page a new one can be written. */
export default function DynamicMinePage({ userId }: { userId: number }) {
  const moments = useModel(() => new UserMoments(userId, 'mine'));
  const { isPassed, onScroll } = usePicturePassed();
  const told = useTold(() => UserCacheManager.instance.loadUserInfo(userId, { source: 'my_moments' }));
  useRedrawAt('current_user_info.update');
  const user = moments.isOwn ? Dadavav.instance.currentLogonUser : told;
  return (
    <View style={s.page}>
      <MomentList
        list={moments}
        card={{ fromPage: 'dynamic_mine' }}
        header={<Cover user={user} userId={userId} />}
        nobody="发布动态会收获更多关注哦！"
        top={50}
        onShown={moments.shown}
        onScroll={onScroll}
        onRefresh={undefined}
      />
      <BarOverPicture
        title={user?.nick}
        isSolid={isPassed}
        action={
          moments.isOwn && (
            <Tap guard role="button" aria-label="发布动态" onPress={() => void write()} style={s.write}>
              <Icon name="camera-fill" size={24} color={isPassed ? colors.ink : colors.white} />
            </Tap>
          )
        }
      />
    </View>
  );
}

const Cover = ({ user, userId }: { user?: UserInfo; userId: number }) => (
  <View style={s.cover}>
    <Img src="images/dynamic_mine_bg.png" width={375} height={240} />
    <View style={s.owner}>
      <Txt size={18} weight={600} color={colors.white} lines={1} style={s.nick}>
        {user?.nick}
      </Txt>
      <Tap guard role="link" aria-label="个人主页" onPress={() => void jumpUtil.jumpToUserDataPage(user ?? userId)}>
        <Img src={user?.portrait} width={69} height={69} placeholder="images/avatar_default.png" style={s.portrait} />
      </Tap>
    </View>
  </View>
);

async function write() {
  if (needWashWhite()) return;
  if (!interruptActionWithoutPortrait('上传头像就可以发布动态啦', { action: 'publishAction' })) return;
  await nav.push('/dynamics/edit');
  maidianApi.upload('feed_show_publish', 'visit', { enter: 'my_feed' });
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  write: { width: 46, height: 44, alignItems: 'center', justifyContent: 'center' },
  cover: { height: 268 },
  owner: { position: 'absolute', right: 16, bottom: 8, flexDirection: 'row', alignItems: 'center', gap: 10 },
  nick: { maxWidth: 230, textShadowColor: colors.shade, textShadowRadius: 4 },
  portrait: { borderRadius: 35, borderWidth: 2.5, borderColor: colors.white },
});
