import { View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { nav, showSheet, useRoute, whileHere } from '#/base/navigation';
import { at, bool, int, type Json, record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { shareToWeChat } from '#/features/room/share_room';
import { hasWechat } from '#/features/wechat/has_wechat';
import type { SharePurpose } from '#/features/wechat/wexlink_manager';
import { isValidUrl } from '#/utils/common_util';
import type { WebHost } from './web_host';

/** A chat of WeChat, or its moments. */
type Target = 'session' | 'timeline';

class Shared extends record({
  link: text(''),
  imgUrl: at('imgUrl', text('')),
  title: text(''),
  desc: text(''),
  /** "invite" or "match": what the share is for. */
  from: text('invite'),
  wxType: int(0),
  /** Whether the next share to a chat, or to the moments, earns another match. */
  session: bool(false),
  timeline: bool(false),
  /** Pictures of the rewards for an invitation. */
  rewardSessionUrl: at('rewardSessionUrl', text('')),
  rewardTimelineUrl: at('rewardTimelineUrl', text('')),
}) {}

/** The last page that shared something, which is told if the user goes through with it. */
let asking: { host: WebHost; target: Target } | undefined;

emiter.on('match_shared', () => {
  asking?.host.run(`window.shareFinishCallback(${JSON.stringify(asking.target)})`);
});

/** Shares a page at once. */
export async function shareNow(data: Json, host: WebHost) {
  const shared = Shared.fromJson(data);
  if (await share(shared, shared.wxType === 0 ? 'session' : 'timeline', host)) host.close();
}

/** Opens a sheet to share a page, with the reward for it. */
export async function offerToShare(data: Json, host: WebHost) {
  const shared = Shared.fromJson(data);
  const earns = shared.from === 'match' ? shared : await whileHere(unclaimed());
  if (earns) await showSheet(<SharePanel shared={shared} earns={earns} host={host} />);
}

/** Whether the next share there is rewarded. */
type Earns = Readonly<Record<Target, boolean>>;

/** Where the user hasn't shared anything today. */
async function unclaimed(): Promise<Earns> {
  const status = (await activityAction.doGetShareStatus()).readOr({}, (data) => data);
  return { session: status.share_wechat_friend !== 1, timeline: status.share_wechat_friend_circle !== 1 };
}

interface PanelProps {
  shared: Shared;
  earns: Earns;
  host: WebHost;
}

function SharePanel({ shared, earns, host }: PanelProps) {
  const route = useRoute();
  const isMatch = shared.from === 'match';
  const earnsAny = earns.session || earns.timeline;
  const choose = async (target: Target) => {
    if (await share(shared, target, host, isMatch ? 'webPage' : 'dailyReward')) nav.remove(route);
  };
  const badges: Record<Target, string> = isMatch
    ? { session: MATCH, timeline: MATCH }
    : { session: shared.rewardSessionUrl, timeline: shared.rewardTimelineUrl };
  return (
    <Panel>
      <Txt size={16} color={earnsAny ? colors.accent : colors.faint} style={s.title}>
        {earnsAny ? `每日首次分享可获得${isMatch ? '次数' : '钻石'}` : '分享到'}
      </Txt>
      <View style={s.row}>
        {PLACES.map(({ target, name, picture }) => (
          <Tap key={name} sinks role="button" onPress={() => choose(target)} style={s.place}>
            <Img src={picture} width={54} height={54} />
            <Txt size={12} color={colors.ink} style={s.name}>
              {name}
            </Txt>
            {earns[target] && !!badges[target] && <Img src={badges[target]} height={20} style={s.badge} />}
          </Tap>
        ))}
      </View>
      <Tap role="button" onPress={() => route.close()} style={s.cancel}>
        <Txt size={16} color={colors.ink}>
          取消
        </Txt>
      </Tap>
    </Panel>
  );
}

const MATCH = 'images/share_get_match_count.png';
const PLACES = [
  { target: 'session', name: '微信好友', picture: 'images/wx_session.png' },
  { target: 'timeline', name: '朋友圈', picture: 'images/wx_timeline.png' },
] as const;

/** True once WeChat has opened. */
async function share(shared: Shared, target: Target, host: WebHost, purpose?: SharePurpose): Promise<boolean> {
  const { link, imgUrl: thumbnail, title, desc, from } = shared;
  if (!(await hasWechat())) return false;
  if (!isValidUrl(link) || !isValidUrl(thumbnail)) return false;
  asking = { host, target };
  const isChat = target === 'session';
  maidianApi.upload(`${ORIGINS[from] ?? ''}${isChat ? '_wechat_contact' : '_wechat_moment'}`, 'click');
  const scene = isChat ? 0 : 1;
  return shareToWeChat({ scene, title, description: desc || link, thumbnail, link }, purpose);
}

const ORIGINS: Record<string, string | undefined> = {
  invite_female: 'invite_female_h5',
  invite_user: 'invite_newusers',
};

const s = sheet({
  title: { marginTop: 20, textAlign: 'center' },
  row: { flexDirection: 'row', justifyContent: 'center', gap: 72, paddingVertical: 24 },
  place: { alignItems: 'center' },
  name: { marginTop: 8 },
  badge: { position: 'absolute', left: 34, top: -8 },
  cancel: { height: 52, alignItems: 'center', justifyContent: 'center', borderTopWidth: 0.5, borderColor: colors.line },
});
