import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { WithoutBottomWidget } from '#/base/views/list_ends';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { When } from '#/components/when';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { TheirWords } from '#/features/links/their_words';
import type { NoticeMessageModel } from '#/model/moment_notice';
import { UserInfo } from '#/model/user';
import { RelativeDateFormat } from '#/utils/time_util';
import { MomentNotices } from './notices';

/** Who commented on the user's moments, answered or liked them. */
export default function DynamicNoticeListPage() {
  const notices = useModel(() => new MomentNotices());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="动态通知" />
      <RowsView
        list={notices}
        row={(notice) => (
          <>
            <NoticeRow notice={notice} onPress={() => void notices.opening.run(notice)} />
            {notice.id === notices.lastNew?.id && <NewEndsHere />}
          </>
        )}
        nobody="暂时还没有消息哦~"
        picture="images/choose_song_place_hold.png"
        {...(notices.noMore &&
          notices.rows.length > 0 && { footer: <WithoutBottomWidget showTip text="已显示全部内容" /> })}
      />
    </View>
  );
}

/** By `opType`: what others did, or what introduces their words. */
const DEEDS: Record<number, string | undefined> = { 3: '赞了你的动态', 4: '赞了你的评论' };
const SAID: Record<number, string | undefined> = { 0: '评论：', 1: '回复了你：' };

function NoticeRow({ notice, onPress }: { notice: NoticeMessageModel; onPress: () => void }) {
  const { content, createAt, feedAlbums, feedText, opType = -1 } = notice;
  const user = content?.fromUser ?? NOBODY;
  const about = () => [user.distance, RelativeDateFormat.format(createAt)].filter(Boolean).join(' · ');
  const introduction = SAID[opType];
  return (
    <Tap role="button" onPress={onPress} style={s.row}>
      <UserAvatar user={user} size={40} fromPage="notice_list" showOnliveStatus={false} showOnliveText={false} />
      <View style={s.lines}>
        <View style={s.line}>
          <Txt size={14} weight={500} color={colors.muted} lines={1} style={s.nick}>
            {user.nick}
          </Txt>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
        </View>
        <Txt size={12} color={colors.faint} style={s.time}>
          <When tell={about} />
        </Txt>
        <Txt size={16} color={colors.ink} lines={2}>
          {introduction ?? DEEDS[opType]}
          {introduction && <TheirWords text={content?.text} />}
        </Txt>
      </View>
      {feedAlbums ? (
        <Img src={feedAlbums} width={64} height={64} radius={8} />
      ) : (
        <View style={s.text}>
          <TheirWords text={feedText} size={12} color={colors.faint} lines={3} />
        </View>
      )}
    </Tap>
  );
}

const NOBODY = new UserInfo({});

const NewEndsHere = () => (
  <View style={s.newEnds}>
    <View style={s.rule} />
    <Txt size={12} color={colors.faint}>
      以上为新通知
    </Txt>
    <View style={s.rule} />
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 16, paddingVertical: 14 },
  lines: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  nick: { flexShrink: 1 },
  time: { marginTop: 3, marginBottom: 7 },
  text: { width: 64, height: 64, padding: 7, borderRadius: 8, overflow: 'hidden', backgroundColor: colors.ground },
  newEnds: { flexDirection: 'row', alignItems: 'center', gap: 12, height: 56, paddingHorizontal: 16 },
  rule: { flex: 1, height: 0.5, backgroundColor: colors.line },
});
