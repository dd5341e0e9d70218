import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { ChatRelation } from '#/components/chat_relation/chat_relation';
import { TheirWords } from '#/components/their_words';
import type { ImMessageApplicationWechat, ImMessagePartialCopy, ImMsgFriendAction } from '#/control/chat/messages';
import { WechatUtil } from '#/control/wechat/wechat_util';
import { Card, CardAbout, CardButton, CardButtons, CardEnd } from '../cards/card';
import { copy } from '../copy';
import type { Of } from '../rows';

/** One of the two wants the other's number outside the app. */
export function ApplicationWechat({ row: { sender }, chat, isMine }: Of<ImMessageApplicationWechat>) {
  const agree = () => {
    const { intimacyInfo: intimacy, isCloseFriend = false } = chat.part(ChatRelation) ?? {};
    void WechatUtil.handleGetWechatBtnTap({ intimacy, target: sender, isCloseFriend, source: 'Widget', enter: 'news' });
  };
  return (
    <Card isMine={isMine}>
      <CardAbout title="申请交换微信" />
      {isMine ? (
        <CardEnd text="等待同意" icon="clock-fill" />
      ) : (
        <CardButtons>
          <CardButton text="交换微信" isMain onPress={agree} />
        </CardButtons>
      )}
    </Card>
  );
}

/** Words with a part to take along, as a number. */
export const PartialCopy = ({ row: { sender, copyContent, fullContent }, isMine }: Of<ImMessagePartialCopy>) => (
  <View style={s.line}>
    <View style={s.words}>
      <TheirWords text={fullContent} from={sender.id} size={16} color={isMine ? colors.paper : colors.ink} />
    </View>
    {!isMine && (
      <Tap guard role="button" aria-label="复制" hitSlop={10} onPress={() => void copy(copyContent)} style={s.copy}>
        <Icon name="copy-bold" size={18} color={colors.accent} />
      </Tap>
    )}
  </View>
);

/** He wants to be friends, or agrees to it. */
export const FriendAction = ({ row: { sender, msg } }: Of<ImMsgFriendAction>) => (
  <TheirWords text={msg} from={sender.id} size={16} color={colors.ink} />
);

const s = sheet({
  line: { flexDirection: 'row', alignItems: 'center' },
  words: { flexShrink: 1 },
  copy: { marginLeft: 8, padding: 3, marginVertical: -3 },
});
