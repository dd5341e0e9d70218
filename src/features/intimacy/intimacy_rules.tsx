/*
 * Renders the intimacy rules as a column of texts, taken from the remote configuration or, if that
 * list is empty, from the built-in one; the two are never mixed.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';

/**
 * Compared with the type of configured rows as well, so a change here would alter how those look.
 * Any other type is drawn as plain text.
 */
const HEADING = 0;

const RULES = [
  { type: HEADING, content: '亲密值计算' },
  {
    type: 1,
    content:
      '你与Ta的互动聊天均能增加亲密值\n1.聊天互动（1回合=2点）\n2.私聊送礼（1钻=1点）\n3.共同上麦（每天首次=10点）',
  },
  { type: HEADING, content: '如何避免亲密值减弱' },
  { type: 1, content: '若超过48h未进行互动，亲密值就会开始衰减' },
  { type: HEADING, content: '功能说明' },
  {
    type: 1,
    content:
      '亲密值是双方关系的证明，亲密值越高说明关系越亲密，同时还能解锁交换微信功能与独有标志，快去互动让亲密值升温吧！',
  },
];

/** What brings two people closer. The server may have words of its own for it. */
export function IntimacyRuleWidget() {
  const { intimacyRuleList: told } = DorvZTConfigManager.instance;
  return (
    <View>
      {(told.length ? told : RULES).map(({ type, content }, i) => (
        <Txt
          // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
          key={i}
          size={type === HEADING ? 16 : 15}
          weight={type === HEADING ? 600 : 400}
          color={colors.ink}
          style={[s.rule, type === HEADING && s.heading]}
        >
          {String(content ?? '')}
        </Txt>
      ))}
    </View>
  );
}

/**
 * heading comes after rule in the style array, so its line height of 27 wins over 25.
 */
const s = sheet({
  rule: { lineHeight: 25 },
  heading: { marginTop: 6, lineHeight: 27 },
});
