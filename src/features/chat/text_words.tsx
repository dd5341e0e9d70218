import { maidianApi } from '#/api/maidian';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { followLink } from '#/features/links/follow';
import { TheirRichWords } from '#/features/links/their_rich_words';
import { TheirWords } from '#/features/links/their_words';
import { openSignInReward } from '#/features/tasks/sign_in/open_sign_in_reward';
import { asText, decodeExtraJson } from '#/model/extra_json';
import { hexToColor } from '#/utils/common_util';
import type { ImMessageText } from './messages';
import type { RowProps } from './rows';

/** The text of a message. A phrase in it can be a link. */
export function TextWords({ row, isMine }: RowProps<ImMessageText>) {
  const { content, extra, sender } = row;
  const fields = decodeExtraJson(extra);
  const look = { size: 16, color: isMine ? colors.white : colors.ink };
  if (fields.rich === 1)
    return (
      <Txt size={14} color={look.color}>
        <TheirRichWords content={content} from={sender.id} />
      </Txt>
    );
  const phrase = asText(fields.highlight_text).replace(/^null$/, ''); // older apps send "null"
  if (!phrase.trim() || !content.trim()) return <TheirWords text={content} {...look} />;

  const [before = content] = content.split(phrase);
  const follow = () => {
    const [uri, target] = [asText(fields.jump_uri), asText(fields.target)];
    if (uri.trim()) followLink(uri);
    else if (target === 'sign.getreward') void openSignInReward();
    else if (target === 'level.jump_link') followLink(asText(fields.jump_url));
    maidianApi.upload('system_message_click', 'click', { jump_url: target });
  };
  return (
    <Txt {...look}>
      <TheirWords text={before} />
      <Txt color={hexToColor(asText(fields.highlight_color)) ?? colors.link} onPress={follow}>
        {phrase}
      </Txt>
    </Txt>
  );
}
