import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { When } from '#/components/when';
import { trackDynamicV2TouxiangClick } from '#/control/track/track_dynamic';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { DynamicInfo } from '#/model/moment';
import { UserInfo } from '#/model/user';
import { getCommentTimeShow, RelativeDateFormat } from '#/utils/time_util';
import { showAuthorSheet } from './author_sheet';
import { AttestBadge, IntroduceTag, isOwn, MakeFriendTag, RelationTag } from './author_tags';
import { FollowPill } from './follow_pill';
import { looks, type MomentLook } from './looks';

/** The list that introduces people to follow. */
const INTRODUCING = 'acquaintance_introduce';

export interface CardHeaderProps {
  moment: DynamicInfo;
  fromPage?: string;
  showUserRelation?: boolean;
  /** `normal`: the avatar of an author who is live leads to the room. `attention`: always to the author's page. */
  headerShowType?: 'normal' | 'attention';
}

/** Who has posted a moment, and when. */
export function DynamicCardHeader(props: CardHeaderProps) {
  const { moment, fromPage = '', showUserRelation } = props;
  const user = moment.user ?? NOBODY;
  const introduces = fromPage === INTRODUCING;
  return (
    <Head avatar={<Avatar {...props} fromPage={introduces ? 'attention_page' : fromPage} />}>
      <View style={s.lines}>
        <View style={s.line}>
          <Name>{nameOf(moment)}</Name>
          <AttestBadge user={user} />
        </View>
        <View style={s.line}>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
          {showUserRelation && <RelationTag moment={moment} />}
          {introduces && <MakeFriendTag user={user} />}
          {introduces && <IntroduceTag moment={moment} />}
        </View>
      </View>
      {introduces ? (
        <FollowPill moment={moment} from="attention_page" />
      ) : (
        <Note tell={() => RelativeDateFormat.format(moment.createAt)} />
      )}
    </Head>
  );
}

/** On the moment's own page. `end`: the button to follow the author. */
export function DetailCardHeader({ end, ...props }: CardHeaderProps & { end: ReactNode }) {
  const { moment, showUserRelation } = props;
  return (
    <Head avatar={<Avatar {...props} />}>
      <NameAndTime moment={moment}>{showUserRelation && <RelationTag moment={moment} />}</NameAndTime>
      {end}
    </Head>
  );
}

/** Over the moment's photos. */
export const DynamicCardHeaderExtendedPhoto = ({ moment }: { moment: DynamicInfo }) => (
  <Head avatar={<UserAvatar user={moment.user ?? NOBODY} size={AVATAR} showOnliveText={false} />}>
    <NameAndTime moment={moment} look={looks.photo} />
  </Head>
);

/** Among recommended moments. Its button offers to follow, greet, hide or report the author. */
export function DynamicCardHeaderWithBottomDialog(props: CardHeaderProps) {
  const { moment, showUserRelation } = props;
  const user = moment.user ?? NOBODY;
  return (
    <Head avatar={<Avatar {...props} jumpToUserDataPage showOnliveStatus />}>
      <View style={s.lines}>
        <View style={s.line}>
          <Name>{nameOf(moment)}</Name>
          <AttestBadge user={user} />
          <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
          {showUserRelation && <RelationTag moment={moment} />}
          <MakeFriendTag user={user} />
          <IntroduceTag moment={moment} />
        </View>
        <Note tell={() => `${getCommentTimeShow(moment.recommendTime ?? 0)}推荐`} />
      </View>
      {!isOwn(moment) && (
        <Tap role="button" aria-label="更多" onPress={() => showAuthorSheet(moment)}>
          <Img src="images/dynamic_show_dialog.png" width={40} height={40} />
        </Tap>
      )}
    </Head>
  );
}

const AVATAR = 44;
const NOBODY = new UserInfo({});

const nameOf = (moment: DynamicInfo) => (isOwn(moment) ? '我' : moment.user?.nick);

interface AvatarProps extends CardHeaderProps {
  jumpToUserDataPage?: boolean;
  showOnliveStatus?: boolean;
}

function Avatar({ moment, fromPage = '', headerShowType = 'normal', ...ways }: AvatarProps) {
  const leadsToProfile = headerShowType === 'attention';
  return (
    <UserAvatar
      user={moment.user ?? NOBODY}
      size={AVATAR}
      jumpToUserDataPage={leadsToProfile}
      showOnliveStatus={!leadsToProfile}
      showOnliveText={false}
      fromPage={fromPage}
      maidianFunc={() => trackDynamicV2TouxiangClick(fromPage)}
      {...ways}
    />
  );
}

const Head = ({ avatar, children }: { avatar: ReactNode; children: ReactNode }) => (
  <View style={s.head}>
    {avatar}
    {children}
  </View>
);

function NameAndTime({ moment, look, children }: { moment: DynamicInfo; look?: MomentLook; children?: ReactNode }) {
  const { age, gender, nick } = moment.user ?? NOBODY;
  return (
    <View style={s.lines}>
      <View style={s.line}>
        <Name color={look?.ink}>{nick}</Name>
        <SexAgeTagWidget age={age} gender={gender} height={16} />
        {children}
      </View>
      <Note tell={() => RelativeDateFormat.format(moment.createAt)} color={look?.soft} />
    </View>
  );
}

const Name = ({ color = colors.ink, children }: { color?: string; children?: string }) => (
  <Txt size={16} weight={600} color={color} lines={1} style={s.name}>
    {children}
  </Txt>
);

const Note = ({ tell, color = colors.faint }: { tell: () => string; color?: string }) => (
  <Txt size={12} color={color} lines={1}>
    <When tell={tell} />
  </Txt>
);

const s = sheet({
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 16, paddingRight: 16, paddingTop: 14 },
  lines: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, overflow: 'hidden' },
  name: { flexShrink: 1 },
});
