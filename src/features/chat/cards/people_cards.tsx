/*
 * Draws two cards that present a person: a guest whom the sender recommends, and the sender's own
 * marriage card. Both open the profile on a tap and share `Name`, which adds a badge only if
 * `faceInfo.reality` is 1. The `realName` bit of `userFlag` then chooses between the coloured
 * picture and a faint icon. Words about or by the person go through `TheirWords` instead of plain
 * text.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { AreaTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { TheirWords } from '#/features/links/their_words';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { ageAndHome, getGuestWelcomeText, getNameColor } from '#/utils/user_texts';
import { BubbleShape } from '../bubble_shape';
import type { ImMessageGuestCard, ImMessageMarriageCard } from '../messages';
import type { RowProps } from '../rows';
import { Card } from './card';

/** A user whom the sender recommends, and the words about them in a bubble below. */
export function GuestCard({ row: { guestUser: guest }, isMine }: RowProps<ImMessageGuestCard>) {
  // Leads to the recommended guest, not to the sender of the message.
  const open = () => void jumpUtil.jumpToUserDataPage(guest, { fromPage: 'group_screen', enter: 'chat' });
  // The card and the bubble are two separate boxes, so the alignment is set on the view around
  // them. `s.mine` comes second in the list and thereby overrides the `alignItems` of `s.both`.
  return (
    <View style={[s.both, isMine && s.mine]}>
      <Card isMine={isMine} onPress={open}>
        <Img src={guest.portrait} width={244} height={212} placeholder="images/avatar_default.png" />
        <View style={s.guest}>
          <Name of={guest} />
          <Txt size={12} color={colors.faint} lines={1}>
            {ageAndHome(guest)}
          </Txt>
        </View>
      </Card>
      <BubbleShape isMine={isMine}>
        <TheirWords text={getGuestWelcomeText(guest)} size={16} color={isMine ? colors.white : colors.ink} />
      </BubbleShape>
    </View>
  );
}

/** The sender's marriage card. */
export function MarriageCard({ row, isMine }: RowProps<ImMessageMarriageCard>) {
  const { sender, firstPic, chatIntroduce } = row;
  const open = () => {
    // The jump isn't awaited, so the click is reported at once and doesn't depend on how the
    // profile opens.
    void jumpUtil.jumpToUserDataPage(sender, { fromPage: 'im_detail' });
    maidianApi.upload('news_click_blindcard', 'click', { to_uid: String(sender.id) });
  };
  return (
    <Card isMine={isMine} onPress={open}>
      <View style={s.head}>
        <Img src={firstPic} width={56} height={56} radius={12} placeholder="images/avatar_default.png" />
        <View style={s.about}>
          <Name of={sender} color={getNameColor(sender)} />
          <View style={s.tags}>
            <SexAgeTagWidget age={sender.age} gender={sender.gender} height={16} />
            <AreaTagWidget text={sender.location} height={16} />
          </View>
        </View>
      </View>
      <View style={s.introduction}>
        <View style={s.line} />
        <Txt size={12} color={colors.faint}>
          自我介绍：
        </Txt>
        <TheirWords text={chatIntroduce} size={14} color={colors.muted} />
      </View>
    </Card>
  );
}

/** The name, with the badge of the verification. */
const Name = ({ of: { nick, faceInfo, userFlag }, color = colors.ink }: { of: UserInfo; color?: string }) => (
  <View style={s.name}>
    <Txt size={16} weight={600} color={color} lines={1} style={s.nick}>
      {nick}
    </Txt>
    {faceInfo?.reality === 1 &&
      (userFlag & UserFlag.realName ? (
        <Img src="images/base_assest_head_new.png" width={16} height={16} />
      ) : (
        <Icon name="seal-check-fill" size={16} color={colors.faint} />
      ))}
  </View>
);

const s = sheet({
  both: { alignItems: 'flex-start', gap: 8 },
  mine: { alignItems: 'flex-end' },
  guest: { gap: 4, padding: 14 },
  line: { height: 0.5, marginVertical: 6, backgroundColor: colors.line },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nick: { flexShrink: 1 },
  head: { flexDirection: 'row', gap: 12, padding: 14, paddingBottom: 6 },
  about: { flex: 1, justifyContent: 'center', gap: 8 },
  tags: { flexDirection: 'row' },
  introduction: { gap: 4, paddingHorizontal: 14, paddingBottom: 14 },
});
