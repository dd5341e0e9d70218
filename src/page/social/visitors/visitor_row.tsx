import type { ReactNode } from 'react';
import { View } from 'react-native';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RichWords } from '#/components/rich_words';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { followLink } from '#/features/links/follow';
import type { UserInfo } from '#/model/user';
import { maxLength } from '#/utils/common_util';
import { getTime } from '#/utils/time_util';
import { getCityOrProvince } from '#/utils/user_texts';
import { VisitDay } from './visit_day';
import { openVisitor, wordsOf } from './visits';

interface VisitorProps {
  userInfo: UserInfo;
  /** A header with the day stands above the row. */
  isDisplayTime?: boolean;
}

interface NormalProps extends VisitorProps {
  /** A header stands above the row: visitors from other cities follow. */
  isDisplayNotSameCity?: boolean;
  isHideTime?: boolean;
}

/** A visitor of the user's page. */
export const VisitorNewNormalListItem = ({ isHideTime, ...row }: NormalProps) => (
  <VisitorNewListItem
    {...row}
    onItemTap={() => openVisitor(row.userInfo)}
    avatar={<Portrait user={row.userInfo} />}
    top={
      <>
        <Nick user={row.userInfo} />
        <Tags user={row.userInfo} />
      </>
    }
    bottom={
      <Txt size={12} color={colors.faint} lines={1}>
        {wordsOf(row.userInfo)}
      </Txt>
    }
    right={<Visits user={row.userInfo} isHideTime={isHideTime} />}
  />
);

/** A person whose page the user visited. */
export const VisitorNewSimpleListItem = (row: VisitorProps) => (
  <VisitorNewListItem
    {...row}
    onItemTap={() => openVisitor(row.userInfo)}
    avatar={<Portrait user={row.userInfo} />}
    top={<Nick user={row.userInfo} />}
    bottom={<Tags user={row.userInfo} />}
    right={<Visits user={row.userInfo} />}
  />
);

/** From this number of visits on, an animation marks a masked visitor. */
const OFTEN = 3;

/** A visitor whom users without a portrait can't recognise, not even through a screen reader. */
export const VisitorNewMaskListItem = ({ onItemTap, ...row }: VisitorProps & { onItemTap: () => void }) => (
  <VisitorNewListItem
    {...row}
    label="看看是谁"
    onItemTap={onItemTap}
    avatar={<Img src={row.userInfo.portrait} width={48} height={48} radius={24} blur={5} />}
    top={
      <Txt size={14} color={colors.ink} lines={2}>
        <RichWords spans={row.userInfo.msgInfo ?? []} follow={followLink} />
      </Txt>
    }
    bottom={<Img src="images/visitor_frost.png" height={22} style={s.frost} />}
    right={
      row.userInfo.visitorTimes >= OFTEN ? (
        <Svga src="images/visitor_new_secret.svga" style={s.secret} />
      ) : (
        <View style={s.who}>
          <Txt size={14} color={colors.accent}>
            看看是谁
          </Txt>
        </View>
      )
    }
  />
);

interface ItemProps extends VisitorProps {
  isDisplayNotSameCity?: boolean;
  label?: string;
  onItemTap: () => void;
  avatar: ReactNode;
  top: ReactNode;
  bottom: ReactNode;
  right: ReactNode;
}

function VisitorNewListItem(props: ItemProps) {
  const { userInfo, isDisplayTime, isDisplayNotSameCity, label, onItemTap, avatar, top, bottom, right } = props;
  return (
    <View>
      {isDisplayNotSameCity && (
        <View style={s.elsewhere}>
          <View style={s.bar} />
          <Txt size={14} weight={500} color={colors.ink}>
            非同城
          </Txt>
        </View>
      )}
      {isDisplayTime && <VisitDay time={userInfo.visitorTime} />}
      <Tap guard role="button" aria-label={label} onPress={onItemTap} style={s.row}>
        {avatar}
        <View style={s.about}>
          <View style={s.line}>{top}</View>
          <View style={s.line}>{bottom}</View>
        </View>
        {right}
      </Tap>
    </View>
  );
}

const Portrait = ({ user }: { user: UserInfo }) => (
  <UserAvatar user={user} size={48} showOnliveText={false} jumpToSpecialFunc={() => openVisitor(user)} />
);

const Nick = ({ user }: { user: UserInfo }) => (
  <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
    {user.nick}
  </Txt>
);

function Tags({ user: { age, gender, location, faceInfo } }: { user: UserInfo }) {
  const place = maxLength(getCityOrProvince(location), 10);
  return (
    <View style={s.tags}>
      <SexAgeTagWidget age={age} gender={gender} height={16} />
      {!!place && <AreaTagWithCustomizeWidget text={place} height={16} />}
      {faceInfo?.reality === 1 && <Img src="images/base_assest_head_new.png" width={20} height={20} style={s.real} />}
    </View>
  );
}

/** The time of the last visit and the number of visits. */
function Visits({ user: { visitorTime, visitorTimes }, isHideTime }: { user: UserInfo; isHideTime?: boolean }) {
  const [count, unit] = getVisitorTimesStr(visitorTimes);
  return (
    <View style={s.visits}>
      {!isHideTime && (
        <Txt size={12} color={colors.faint}>
          {getTime(visitorTime)}
        </Txt>
      )}
      {visitorTimes > 1 && (
        <Txt size={12} color={colors.accent}>
          <Txt size={16} weight={500} style={s.number}>
            {count}
          </Txt>
          {unit}
        </Txt>
      )}
    </View>
  );
}

const MANY = 10_000;
const getVisitorTimesStr = (times: number) =>
  times < MANY ? [String(times), '次'] : [(times / MANY).toFixed(1), '万次'];

const s = sheet({
  elsewhere: { height: 24, marginTop: 12, paddingLeft: 16, gap: 6, flexDirection: 'row', alignItems: 'center' },
  bar: { width: 3, height: 14, borderRadius: 2, backgroundColor: colors.accent },
  row: { minHeight: 74, paddingHorizontal: 16, gap: 10, flexDirection: 'row', alignItems: 'center' },
  about: { flex: 1, gap: 4 },
  line: { minHeight: 22, flexDirection: 'row', alignItems: 'center' },
  nick: { flexShrink: 1, marginRight: 6 },
  tags: { flexDirection: 'row', alignItems: 'center' },
  real: { marginLeft: 4, backgroundColor: 'transparent' },
  visits: { alignItems: 'flex-end', gap: 4 },
  number: { fontFamily: numerals },
  frost: { backgroundColor: 'transparent' },
  secret: { width: 92, height: 30 },
  who: {
    width: 90,
    height: 30,
    borderRadius: 15,
    borderWidth: 1,
    borderColor: colors.accentSoft,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
