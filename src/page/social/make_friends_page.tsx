import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { numerals } from '#/base/numerals';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { click } from '#/control/track/event';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { ProposedPeople } from '#/features/greetings/proposed_people';
import type { ChatMakeUserInfo } from '#/model/paid_greeting';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { heOrShe } from '#/utils/user_texts';

const trackOthers = click('paysayhi_activity_change');
const trackGreeting = click('paysayhi_activity_sayhi');

/** People whom a matchmaker could greet, one by one or all at once. Each greeting begins a talk that pays. */
export default function ChatMakeFriendsPage({ sourcePage }: { sourcePage: string }) {
  const list = useModel(() => new ProposedPeople());
  useEffect(() => {
    if (sourcePage) maidianApi.upload(sourcePage, 'visit');
  }, [sourcePage]);
  const others = () => {
    trackOthers();
    void ShowProgressHud.during(list.others());
  };
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="聊聊交友" />
      <View style={s.head}>
        <View style={s.words}>
          <Txt size={18} weight={600} color={colors.ink}>
            你的专属交友用户
          </Txt>
          <Txt size={12} color={colors.muted}>
            今日搭讪次数还剩
            <Txt size={16} weight={600} color={colors.accent} style={s.number}>
              {' '}
              {list.isKnown ? list.left : '…'}{' '}
            </Txt>
            次
          </Txt>
        </View>
        <JhButton guard text="换一批" kind="quiet" width={76} onPressed={others} size="medium" />
        <JhButton
          guard
          text="一键搭讪"
          act={list.greetingAll}
          isPale={!list.left}
          width={84}
          onPressed={() => void list.greetingAll.run()}
          size="medium"
        />
      </View>
      <RowsView
        list={list}
        nobody="暂无你的专属交友用户"
        hint="等会儿再来看看吧"
        row={(user) => <Person user={user} list={list} />}
        footer={<View style={{ height: screen.bottom + w(40) }} />}
      />
    </View>
  );
}

function Person({ user, list }: { user: ChatMakeUserInfo; list: ProposedPeople }) {
  const greet = () => {
    trackGreeting();
    if (user.isSayHi) return showToastWidget(`你已对${heOrShe(user)}搭讪过啦`);
    if (!list.left) return showToastWidget('今日搭讪已经超出限制啦，明天再来搭讪吧');
    void list.greeting.run(user);
  };
  const place = [...user.location];
  return (
    <View style={s.row}>
      <UserAvatar user={user} size={52} fromPage="chat_make_friends" showOnliveText={false} />
      <View style={s.words}>
        <Txt size={16} weight={600} color={colors.ink} lines={1}>
          {user.nick}
        </Txt>
        <View style={s.tags}>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
          {place.length > 0 && (
            <AreaTagWithCustomizeWidget
              text={place.slice(0, PLACE).join('') + (place.length > PLACE ? '…' : '')}
              height={16}
            />
          )}
        </View>
      </View>
      <View style={s.right}>
        <Txt size={12} color={colors.faint}>
          {[user.distance, user.isOnline ? '在线' : user.offlineTimeStr].filter(Boolean).join(' · ')}
        </Txt>
        <JhButton
          text={user.isSayHi ? '已搭讪' : '搭讪'}
          kind={user.isSayHi ? 'quiet' : 'soft'}
          size="small"
          width={68}
          act={list.greeting}
          to={user.id}
          onPressed={greet}
        />
      </View>
    </View>
  );
}

const PLACE = 10;

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  head: {
    paddingHorizontal: 16,
    paddingVertical: 12,
    gap: 8,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 0.5,
    borderColor: colors.line,
  },
  words: { flex: 1, gap: 4 },
  number: { fontFamily: numerals },
  row: { height: 84, paddingHorizontal: 16, gap: 12, flexDirection: 'row', alignItems: 'center' },
  tags: { flexDirection: 'row', alignItems: 'center' },
  right: { alignItems: 'flex-end', gap: 8 },
});
