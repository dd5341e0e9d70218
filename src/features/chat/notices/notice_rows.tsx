import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { isTrusted } from '#/base/origin';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { RichWords } from '#/components/rich_words';
import { inline } from '#/components/tag/inline';
import { needWashWhite } from '#/control/risk_control_manager';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { followLink } from '#/features/links/follow';
import { refuse } from '#/features/links/refuse';
import { TheirRichWords } from '#/features/links/their_rich_words';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { DeltaData } from '#/model/rich_text';
import type { UserInfo } from '#/model/user';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { hexToColor } from '#/utils/common_util';
import {
  contentOf,
  type ImMessageIntimacyUpgrade,
  type ImMessageSafeWarning,
  type ImMessageUnifyTips,
  type ImMessageUploadAvatarTips,
  type ImPrivateChatBlackBoxInformation,
  type ImPrivateChatMakeFriendsMessage,
  type ImPrivateChatTipMessage,
} from '../messages';
import type { RowProps } from '../rows';
import { TipCapsule } from '../tip_rows';
import { GREY, PrivateTipsMsgLink } from '../tips/tip_words';
import { tipFor, upgradeWords } from './notice_words';
import { followTip } from './tip_links';

/** A tip with different words for its sender and its receiver. */
export function UnifyTips({ row, chat }: RowProps<ImMessageUnifyTips>) {
  const spans = tipFor(row);
  const [actionToken] = useState(() => trackRoomLinks(spans, row.sender));
  const about = { chat, user: row.sender, actionToken };
  const follow = (link: string) => followTip(link, about) || followLink(link);
  const followPage = (uri: string) => {
    followLink(uri);
    maidianApi.upload(`missioncenter_wanchengqukankan${chat.about.group ? 3 : 2}`, 'click');
  };
  return (
    <TipCapsule>
      <RichWords spans={spans.map(legible)} follow={follow} followPage={followPage} />
    </TipCapsule>
  );
}

/** Replaces the grey in the message, which is too pale here. */
function legible(span: DeltaData): DeltaData {
  const { fontColor, event, jumpUri } = span.attributes ?? {};
  return fontColor?.toUpperCase() === GREY && !event && !jumpUri ? new DeltaData({ insert: span.insert }) : span;
}

/** Reports the link into a room to the statistics, and gives the token for entering it. */
function trackRoomLinks(spans: readonly DeltaData[], { liveinfo }: UserInfo): string {
  const links = spans.filter(({ attributes }) => attributes?.event === PrivateTipsMsgLink.privateMsgLiveFollowLink);
  let token = '';
  for (const _ of links) {
    token = ActionTokenUtil.getRoomActionToken('news');
    const room = { 'room_id ': `${liveinfo?.roomId ?? null}`, 'live_id ': `${liveinfo?.liveId ?? null}` };
    maidianApi.upload('im_host_on_live', 'visit', { ...room, new_action_token: token });
  }
  return token;
}

export const SafeWarning = ({ row, chat }: RowProps<ImMessageSafeWarning>) => (
  <TipCapsule>
    {contentOf(row.rcMsg)?.conversationDigest() ?? ''} 同城暖柚
    <Txt
      color={colors.link}
      onPress={() => followTip(PrivateTipsMsgLink.privateMsgSafeLink, { chat, user: row.sender, actionToken: '' })}
    >
      防骗指南
    </Txt>
    警惕爱情陷阱。
  </TipCapsule>
);

export function UploadAvatarTips({ row: { tips, actionText } }: RowProps<ImMessageUploadAvatarTips>) {
  const upload = () => {
    if (needWashWhite()) return;
    Logger.info('_onUploadAvatarTipsMessageItemTap');
    void showQuickUploadAvatar();
  };
  return (
    <TipCapsule onPress={upload}>
      {tips}
      {'   '}
      <Txt color={colors.accent}>{actionText}</Txt>
    </TipCapsule>
  );
}

export const PrivateChatTip = ({ row }: RowProps<ImPrivateChatTipMessage>) => (
  <TipCapsule>
    {!!row.icon && <Img src={row.icon} width={12} height={12} style={[inline, s.icon]} />}
    {row.tips}
  </TipCapsule>
);

/** A warning with a link. Only the app's own pages open, since any user could have sent it. */
export function BlackBoxInformation({ row }: RowProps<ImPrivateChatBlackBoxInformation>) {
  const { tips, jumpUri, jumpText, jumpTextColor } = row;
  const open = () => (isTrusted(jumpUri) ? void WebPageDialog.show(jumpUri, { canGoBack: false }) : refuse());
  return (
    <TipCapsule>
      {tips}
      {!!jumpText && '\n'}
      <Txt weight={600} color={hexToColor(jumpTextColor) ?? colors.accent} onPress={open}>
        {jumpText}
      </Txt>
    </TipCapsule>
  );
}

export const MakeFriends = ({ row }: RowProps<ImPrivateChatMakeFriendsMessage>) => (
  <View style={s.notice}>
    <Txt size={14} color={colors.muted} style={s.words}>
      <TheirRichWords content={row.richContent} from={row.sender.id} />
    </Txt>
  </View>
);

export const IntimacyUpgrade = ({ row }: RowProps<ImMessageIntimacyUpgrade>) => (
  <TipCapsule>{upgradeWords(row)}</TipCapsule>
);

const s = sheet({
  icon: { marginRight: 4, backgroundColor: 'transparent' },
  notice: {
    alignSelf: 'flex-start',
    maxWidth: 295,
    marginHorizontal: 12,
    marginBottom: 16,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 16,
    backgroundColor: colors.line,
  },
  words: { lineHeight: 19 },
});
