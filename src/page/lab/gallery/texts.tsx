import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, sizes } from '#/base/theme';
import { ClampedText } from '#/base/views/clamped_text';
import { Txt } from '#/base/views/txt';
import { Case } from './kit';

const MOMENT =
  '今天在西湖边遇到一位卖桂花糕的奶奶，她说年轻的时候也是在这里认识爷爷的。那天下着小雨，爷爷把伞给了她，自己淋着跑回家，第二天就感冒了。' +
  '奶奶去送姜汤，一送就是五十年。听完这个故事，我把最后一盒桂花糕买了下来，准备送给下一个愿意为我撑伞的人🌂。';

export default function Texts() {
  return (
    <View style={s.whole}>
      <View>
        <Txt size={sizes.large} weight={700} color={colors.ink}>
          遇见一个聊得来的人
        </Txt>
        <Txt size={sizes.heading} weight={600} color={colors.ink}>
          遇见一个聊得来的人
        </Txt>
        <Txt size={sizes.body} color={colors.ink}>
          遇见一个<Txt color={colors.accent}>聊得来</Txt>的人
        </Txt>
        <Txt size={sizes.label} color={colors.muted}>
          遇见一个聊得来的人
        </Txt>
        <Txt size={sizes.note} color={colors.faint} lines={1}>
          太长的一行在末尾变成省略号，太长的一行在末尾变成省略号，太长的一行在末尾变成省略号
        </Txt>
      </View>
      <Case name="三行以后收起">
        <ClampedText text={MOMENT} lines={3} more="展开" less="收起" />
      </Case>
      <Case name="不到三行">
        <ClampedText text="晚安，今天也很想你。" lines={3} more="展开" less="收起" />
      </Case>
    </View>
  );
}

const s = sheet({ whole: { gap: 16 } });
