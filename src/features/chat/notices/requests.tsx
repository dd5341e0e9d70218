import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { TheirWords } from '#/features/links/their_words';
import { Card, CardAbout, CardButton, CardButtons, CardEnd } from '../cards/card';
import { copy } from '../copy';
import type { ImMessageApplicationWechat, ImMessagePartialCopy, ImMsgFriendAction } from '../messages';
import { exchanging } from '../relation/exchange_numbers';
import type { RowProps } from '../rows';

/** A request to exchange WeChat numbers. */
export function ApplicationWechat({ row: { sender }, chat, isMine }: RowProps<ImMessageApplicationWechat>) {
  return (
    <Card isMine={isMine}>
      <CardAbout title="申请交换微信" />
      {isMine ? (
        <CardEnd text="等待同意" icon="clock-fill" />
      ) : (
        <CardButtons>
          <CardButton
            text="交换微信"
            isMain
            act={exchanging}
            to={sender.id}
            onPress={() => exchanging.run(sender, chat, 'news')}
          />
        </CardButtons>
      )}
    </Card>
  );
}

/** A text with a part that can be copied, such as a number. */
export const PartialCopy = ({ row: { copyContent, fullContent }, isMine }: RowProps<ImMessagePartialCopy>) => (
  <View style={s.line}>
    <View style={s.words}>
      <TheirWords text={fullContent} size={16} color={isMine ? colors.white : colors.ink} />
    </View>
    {!isMine && (
      <Tap guard role="button" aria-label="复制" hitSlop={10} onPress={() => void copy(copyContent)} style={s.copy}>
        <Icon name="copy-bold" size={18} color={colors.accent} />
      </Tap>
    )}
  </View>
);

/** A friend request, or the answer to one. */
export const FriendAction = ({ row: { msg } }: RowProps<ImMsgFriendAction>) => (
  <TheirWords text={msg} size={16} color={colors.ink} />
);

const s = sheet({
  line: { flexDirection: 'row', alignItems: 'center' },
  words: { flexShrink: 1 },
  copy: { marginLeft: 8, padding: 3, marginVertical: -3 },
});
