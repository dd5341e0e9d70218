import { View } from 'react-native';
import { nav, type Route, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { hideAuthor, reportMoment } from '#/features/moments/author_acts';
import { FollowPill } from '#/features/moments/follow_pill';
import { offerToDelete } from '#/features/moments/remove_moment';
import type { DynamicInfo } from '#/model/moment';
import { hostPlatform } from '#/platform/host';
import type { MomentPageState } from './moment_page_state';

interface MomentTitleBarProps {
  state: MomentPageState;
  /** The "more" button stays when the author is named. Otherwise a button to follow the author takes its place. */
  keepsMore?: boolean;
}

/** Shows the author's name once the card is scrolled out of sight. */
export function MomentTitleBar({ state, keepsMore }: MomentTitleBarProps) {
  const { moment, fromPage, isScrolled, isOwn, showsFollow } = state;
  const route = useRoute();
  const { user } = moment;
  const isNamed = isScrolled && !!user;
  return (
    <View style={s.bar}>
      <BackArrow style={s.side} />
      {isNamed ? (
        <View style={s.author}>
          <UserAvatar
            user={user}
            size={27}
            showOnliveStatus={false}
            showUserTag={false}
            showUserOnlineStatus={false}
            jumpToSpecialFunc={ignore}
          />
          <Txt size={14} weight={600} color={colors.ink} lines={1} style={s.name}>
            {user.nick}
          </Txt>
          {showsFollow && !keepsMore && <FollowPill moment={moment} from={fromPage} />}
        </View>
      ) : (
        <Txt size={18} weight={600} color={colors.ink}>
          动态
        </Txt>
      )}
      {(keepsMore || !isNamed) && (
        <Tap
          guard
          role="button"
          aria-label="更多"
          onPress={() => void (isOwn ? offerToDelete(moment, route) : offerMore(moment, route))}
          style={s.side}
        >
          <Img src="images/dynamic_more_new.png" width={30} height={30} />
        </Tap>
      )}
    </View>
  );
}

const ignore = () => {};

async function offerMore(moment: DynamicInfo, page: Route) {
  const titles = hostPlatform() === 'ios' ? ['举报', '不感兴趣'] : ['举报'];
  const choice = await showBottomPop({ tips: '动态', items: titles.map((title) => ({ title })) });
  if (choice === '举报') await reportMoment(moment);
  if (choice !== '不感兴趣') return;
  nav.remove(page);
  hideAuthor(moment);
}

const s = {
  ...sheet({
    side: { width: 46, height: 44, alignItems: 'center', justifyContent: 'center' },
    author: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6, paddingRight: 8 },
    name: { flex: 1 },
  }),
  bar: {
    height: w(44) + screen.top,
    paddingTop: screen.top,
    paddingHorizontal: w(5),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: w(0.5),
    borderBottomColor: colors.line,
  } as const,
};
