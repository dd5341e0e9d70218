/*
 * Lays out a marriage card from top to bottom: portrait, name and facts, match text, personal
 * rows, details, the free texts, with the photos spread between them. Parts without content leave
 * no gap, since the small components below and the conditions in the card render nothing for an
 * empty text. All data comes from the one model passed in, and no state is kept. The share button
 * lies over the top right corner and first checks that the card is approved.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RealNameCertTagWidget } from '#/components/tag/user_tags';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { shareMarriageCard } from '#/features/share/marriage_card';
import { Dadavav } from '#/model/dadavav';
import type { BlindDateCornerModel } from '#/model/dating_card';
import { NO_PROFESSION } from '#/model/profile';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ageText } from '#/utils/user_texts';

interface LongCardProps {
  /**
   * Without it, or without its user or card, nothing is rendered, so a caller needs its own view
   * for loading or for no card.
   */
  cornerModel?: BlindDateCornerModel;
  /** Not reviewed yet, or refused: it can't be shared. */
  notApproved?: boolean;
}

/** A marriage card at its full length. It stands in a scroll view. */
export function BlindDateLongItemCard({ cornerModel, notApproved }: LongCardProps) {
  // The empty object lets the destructuring work without a model; `photoList` falls back to an
  // empty list where it is undefined.
  const { user, blindDateCard: card, cardMatchDesc, photoList = [] } = cornerModel ?? {};
  if (!user || !card) return null;
  // The first photo follows the personal rows, the second the details, and the rest stand at the
  // end. Of five photos, three come last; with a single one, `second` is undefined and `others` is
  // empty.
  const [first, second, ...others] = photoList;
  return (
    <View style={s.card}>
      <Img src="images/blind_data_bg.png" width={351} height={144} />
      <View style={s.portrait}>
        <UserAvatar
          user={user}
          size={100}
          showOnliveText={false}
          showUserOnlineStatus={false}
          tagHeight={12}
          fromPage="blind_date_card"
        />
      </View>
      <Name user={user} />
      {!!cardMatchDesc && (
        <View style={s.match}>
          <Icon name="sparkle-fill" size={14} color={colors.accent} />
          <Txt size={12} color={colors.accent}>
            {cardMatchDesc}
          </Txt>
        </View>
      )}
      <Title text="个人信息" />
      <Rows user={user} />
      {!!first && <Photo src={first} />}
      <Title text="详细资料" />
      <View style={s.tags}>
        {card.oneself
          .split('，')
          .filter(Boolean)
          .map((text) => (
            <Tag key={text} text={text} />
          ))}
      </View>
      {!!second && <Photo src={second} />}
      {!!(card.introduceOneself || card.friend) && <Title text="自我介绍" />}
      <Words about="关于我自己：" text={card.introduceOneself} />
      <Words about="关于另一半：" text={card.friend} />
      {others.map((src) => (
        <Photo key={src} src={src} />
      ))}
      {DorvZTConfigManager.instance.isShowShareMiniProgram && (
        <Tap guard role="button" onPress={() => handleJumpToMiniProgram(user, notApproved)} style={s.share}>
          <View style={s.pill}>
            <Icon name="share-fat-fill" size={14} color={colors.white} />
            <Txt size={12} weight={500} color={colors.white}>
              分享
            </Txt>
          </View>
        </Tap>
      )}
    </View>
  );
}

/**
 * A refusal ends here with a toast, before a link is built. The caller leaves `notApproved` out
 * for a card that may be shared.
 */
function handleJumpToMiniProgram(user: UserInfo, notApproved = false) {
  if (notApproved) return showToastWidget('征婚卡未审核通过，不能分享');
  const me = Dadavav.instance.currentLogonUser?.id;
  // The path names both sides: `uid` is the card's owner, `fromUid` the one who shares it. If user
  // 9 shares the card of user 7, it ends in `uid=7&type=share&fromUid=9`.
  shareMarriageCard(user, `/pages/myMarriageCard/index?uid=${user.id}&type=share&fromUid=${me}`);
}

/**
 * The real name is a bit in `userFlag`, while the real person comes from `faceInfo`, where only a
 * `reality` of exactly 1 counts and a missing `faceInfo` means no.
 */
function Name({ user: { nick, userFlag, faceInfo, age, location, height } }: { user: UserInfo }) {
  // Keeps what follows the first dot: "浙江·杭州" gives "杭州". Without a dot `indexOf` gives -1, the
  // slice starts at 0 and the whole text stays.
  const place = location.slice(location.indexOf('·') + 1);
  // A height of 0 means there is none to show. Empty facts are filtered out, as each would become
  // an empty tag.
  const facts = [ageText(age), place, height > 0 ? `${height}cm` : ''].filter(Boolean);
  return (
    <>
      <View style={s.name}>
        <Txt size={20} weight={600} color={colors.ink} lines={1} style={s.nick}>
          {nick}
        </Txt>
        <RealNameCertTagWidget isRealName={!!(userFlag & UserFlag.realName)} isRealPerson={faceInfo?.reality === 1} />
      </View>
      <View style={s.facts}>
        {facts.map((fact) => (
          <Tag key={fact} text={fact} />
        ))}
      </View>
    </>
  );
}

/**
 * Builds all four rows first and then drops those without text, so the order of the list is the
 * order on the screen.
 */
function Rows({ user }: { user: UserInfo }) {
  const { profession, monthlyIncome, carStatus, houseStatus, marriagePlan, hometown } = user;
  // Only a car or a house that is owned is mentioned; any other status gives false and is filtered
  // out. With both, the text is "已买车已买房".
  const owned = [carStatus === '已买车' && carStatus, houseStatus === '已买房' && houseStatus].filter(Boolean).join('');
  // Possessions are appended to the income: "1万" with a car becomes "1万、已买车". Without an income
  // the text stays empty, so the row is left out and possessions aren't shown on their own.
  // `NO_PROFESSION` counts as empty, too.
  const rows: [icon: IconName, text: string][] = [
    ['briefcase-fill', profession === NO_PROFESSION ? '' : profession],
    ['wallet-fill', monthlyIncome && [monthlyIncome, owned].filter(Boolean).join('、')],
    ['calendar-heart-fill', marriagePlan],
    ['house-fill', hometown],
  ];
  // Rows without text become false, which React doesn't draw. The icon serves as key, so it must
  // differ from row to row.
  return rows.map(
    ([icon, text]) =>
      !!text && (
        <View key={icon} style={s.row}>
          <View style={s.icon}>
            <Icon name={icon} size={14} color={colors.accent} />
          </View>
          <Txt size={14} weight={500} color={colors.ink} style={s.text}>
            {text}
          </Txt>
        </View>
      ),
  );
}

const Title = ({ text }: { text: string }): ReactNode => (
  <Txt size={16} weight={600} color={colors.ink} style={s.title}>
    {text}
  </Txt>
);

/**
 * Used for the facts under the name as well as for the details, so a change of style touches both.
 */
const Tag = ({ text }: { text: string }) => (
  <View style={s.tag}>
    <Txt size={14} color={colors.muted}>
      {text}
    </Txt>
  </View>
);

/**
 * The width of 329 and the margin of 11 on both sides add up to 351, the width of the picture at
 * the top. Change them together.
 */
const Photo = ({ src }: { src: string }) => <Img src={src} width={329} radius={16} style={s.photo} />;

/**
 * The label is nested inside the text, so the words go on in the same line and wrap beneath it. An
 * empty text takes its label with it.
 */
const Words = ({ about, text }: { about: string; text: string }) =>
  !!text && (
    <Txt size={14} color={colors.muted} style={s.words}>
      <Txt weight={500} color={colors.ink}>
        {about}
      </Txt>
      {text}
    </Txt>
  );

/**
 * The portrait's radius of 52 is half of the avatar's 100 plus a border of 2 on each side, and the
 * negative margin pulls it up over the picture. `share` is positioned absolutely, so it takes no
 * room in the column.
 */
const s = sheet({
  card: { paddingBottom: 100 },
  portrait: {
    alignSelf: 'center',
    marginTop: -66,
    borderRadius: 52,
    borderWidth: 2,
    borderColor: colors.white,
  },
  name: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    marginTop: 12,
    marginHorizontal: 24,
  },
  nick: { flexShrink: 1 },
  facts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 8,
    marginTop: 10,
    marginHorizontal: 16,
  },
  match: {
    alignSelf: 'center',
    maxWidth: 300,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    marginTop: 14,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 16,
    backgroundColor: colors.blush,
  },
  title: { marginTop: 26, marginBottom: 2, marginLeft: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 12, marginHorizontal: 16 },
  icon: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  text: { flex: 1 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 10, marginHorizontal: 16 },
  tag: { paddingHorizontal: 12, paddingVertical: 5, borderRadius: 16, backgroundColor: colors.ground },
  photo: { marginTop: 20, marginHorizontal: 11 },
  words: { marginTop: 12, marginHorizontal: 16, lineHeight: 21 },
  share: { position: 'absolute', right: 0, top: 0, padding: 12 },
  pill: {
    height: 26,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
    borderRadius: 13,
    backgroundColor: colors.shade,
  },
});
