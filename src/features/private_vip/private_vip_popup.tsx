/*
 * Shows the bottom sheet around MembershipView, with the matchmaker's portrait and nick on top.
 * Without a place it holds the membership page alone; with one it becomes two tabs, the fan group
 * and the membership, which share a TabController with the title bar. Either way the membership
 * page reports that it was shown, under a name that tells how the user got there.
 */
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { TitleIndicator } from '#/components/tab/title_indicator';
import { trackMatchmakingPageShow } from '#/control/track/track_vip';
import { FanGroup } from '#/features/fan_group/follows_list';
import type { RoomController } from '#/features/room/room_controller';
import type { UserInfo } from '#/model/user';
import { MembershipView } from './membership_view';

interface Place {
  /** The matchmaker's own room. */
  room: RoomController;
  /**
   * The tab that is open at first. It also decides under which name the membership page is
   * tracked.
   */
  first: 'fans' | 'vip';
}

/** Sells the membership with a matchmaker. In the matchmaker's room, the fan group is on a second page. */
export const showPrivateVip = (matchmaker: UserInfo, place?: Place) =>
  showSheet(<PrivateVipPopup matchmaker={matchmaker} place={place} />, { full: true });

function PrivateVipPopup({ matchmaker, place }: { matchmaker: UserInfo; place?: Place }) {
  // The close button closes this route itself, whatever else is open by then.
  const route = useRoute();
  return (
    <Panel style={s.sheet}>
      <Img src="images/private_vip_popup_bg.png" width={375} style={s.ground} />
      <View style={s.head}>
        <View style={s.portrait}>
          <Img src={matchmaker.portrait} width={52} height={52} radius={26} placeholder="images/avatar_default.png" />
        </View>
        <Txt size={18} weight={700} color={colors.white} lines={1} style={s.nick}>
          {matchmaker.nick}
        </Txt>
      </View>
      {place ? (
        <Tabs matchmaker={matchmaker} {...place} />
      ) : (
        <View style={s.body}>
          <Alone matchmaker={matchmaker} />
        </View>
      )}
      <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <Icon name="x-bold" size={16} color={colors.white} />
      </Tap>
    </Panel>
  );
}

function Alone({ matchmaker }: { matchmaker: UserInfo }) {
  // Tracked on mount, and again only if another matchmaker is passed in.
  useEffect(() => trackMatchmakingPageShow('exclusive_hn', matchmaker.id), [matchmaker]);
  // There is no room here, so there is no live id to pass on with the order.
  return <MembershipView matchmaker={matchmaker} liveId="" />;
}

/**
 * The index ties things together: these titles, `about` and the children of H_TabBarView must keep
 * the same order, and page 1 has to stay the membership because trackMembership tests for it.
 */
const TITLES = ['粉丝团', '专属会员'];

function Tabs({ matchmaker, room, first }: Place & { matchmaker: UserInfo }) {
  const start = first === 'vip' ? 1 : 0;
  // The initializer runs once, so redraws keep the same controller and the page the user has
  // swiped to. A later change of `first` has no effect.
  const [tabs] = useState(() => new TabController(start));
  const { memberList } = room.follows;
  // The fan count in the title comes from this list, which changes apart from the sheet.
  useRedraw(memberList);
  // A ref, since changing it needs no redraw.
  const isTracked = useRef(false);
  // Reports the membership page once per opened sheet, however often the user swipes back to it.
  // The effect below covers the page that is open at first, onPageChanged the later ones. Opened
  // on the fans, nothing is tracked until the user gets to page 1.
  const trackMembership = (page: number) => {
    if (page !== 1 || isTracked.current) return;
    isTracked.current = true;
    trackMatchmakingPageShow(first === 'vip' ? 'matchmaking' : 'bachelor', matchmaker.id);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the page that is open at first
  useEffect(() => trackMembership(start), []);
  const { isKnown, total } = memberList;
  // A total of 999 reads "999人" and 1000 reads "999+人". Until the list is known, an ellipsis
  // stands in its place.
  const about = [isKnown ? `${total > 999 ? '999+' : total}人` : '…', '专属相亲服务'];
  // The title's opacity follows its scale: 0.55 at the inactive zoom of 0.7, and 0.55 + 1.5 × 0.3
  // = 1 at full scale. A change of inActiveZoom has to be made in this formula too.
  return (
    <>
      <View style={s.tabs}>
        <TitleIndicator
          controller={tabs}
          itemCount={TITLES.length}
          itemWidth={150}
          inActiveZoom={0.7}
          isZoom={false}
          showUnderLine
          lineColor={colors.white}
          itemBuilder={(index, scale) => (
            <View style={[s.title, { opacity: 0.55 + 1.5 * (scale - 0.7) }]}>
              <Txt size={16} weight={600} color={colors.white}>
                {TITLES[index]}
              </Txt>
              <Txt size={12} color={colors.white}>
                {about[index]}
              </Txt>
            </View>
          )}
        />
      </View>
      <View style={s.body}>
        <H_TabBarView controller={tabs} onPageChanged={trackMembership}>
          <FanGroup room={room} isDetailed />
          <MembershipView matchmaker={matchmaker} liveId={room.roomInfo.liveId ?? ''} />
        </H_TabBarView>
      </View>
    </>
  );
}

/**
 * The panel's height depends on the screen and is worked out once, when the module loads. It is
 * capped at 80% of the screen: at a screen height of 600 it can't exceed 480. The portrait's
 * radius of 28 is the image's 26 and its padding of 2.
 */
const s = {
  ...sheet({
    ground: { position: 'absolute', left: 0, top: 0 },
    head: { height: 96, paddingLeft: 20, paddingRight: 142, flexDirection: 'row', alignItems: 'center', gap: 12 },
    portrait: { padding: 2, borderRadius: 28, backgroundColor: colors.card },
    nick: { flexShrink: 1 },
    tabs: { height: 62, alignItems: 'center' },
    title: { width: 150, alignItems: 'center', gap: 1 },
    body: {
      flex: 1,
      borderTopLeftRadius: 16,
      borderTopRightRadius: 16,
      overflow: 'hidden',
      backgroundColor: colors.ground,
    },
    close: {
      position: 'absolute',
      top: 4,
      right: 4,
      width: 44,
      height: 44,
      alignItems: 'center',
      justifyContent: 'center',
    },
  }),
  sheet: { height: Math.min(w(560), screen.height * 0.8), backgroundColor: colors.ground },
};
