import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';

/** Explains the score of matchmakers. */
export const ScoreRules = () => (
  <View style={s.rules}>
    <Txt size={16} weight={600} color={colors.ink}>
      评分分数规则
    </Txt>
    <Heading words="一、好评率计算周期" />
    <Txt size={14} color={colors.faint} style={s.words}>
      <Txt color={colors.accent} style={s.marked}>
        1、红娘评分计算周期与等级保级时间一致，并在下一等级周期重新开始计算。
      </Txt>
      (例如：小明当前为认证红娘，权限时间为3月4日-4月3日，则其评价分数和好评率统计的是该段时间内的评价计分)
    </Txt>
    <Heading words="二、评分有什么影响？" />
    <Rule words="1、好评率高的红娘/月老将得到更多曝光机会。" />
    <Rule words="2、好评率和红娘评分即将决定你是否可以保级、升级成功。" />
    <Rule words="3、平台的男女嘉宾有权利对您的服务做出评价，请您务必遵守平台的直播规范，服务好平台的男女嘉宾。" />
    <Heading words="三、评分如何计算？" />
    <Rule words="1、评分计算表如下：" />
    <Img src="images/evaluation_rule.png" width={375} height={252.5} style={s.table} />
    <Rule words="2、所有评价均为匿名评价，每晚24:00定时刷新评分和标签。" />
    <Rule words={'好评率计算公式：\n任务时间周期内获得好评的个数 ÷ 该时间段内获得的全部评价个数'} />
    <Rule words={'好评分计算公式：\n昨日评分 + (今日好评个数 - 今日差评个数 × 2 - 今日违规扣分)'} />
  </View>
);

const Heading = ({ words }: { words: string }) => (
  <Txt size={14} weight={500} color={colors.ink} style={s.heading}>
    {words}
  </Txt>
);

const Rule = ({ words }: { words: string }) => (
  <Txt size={14} color={colors.faint} style={s.words}>
    {words}
  </Txt>
);

const s = sheet({
  rules: { paddingHorizontal: 20, paddingVertical: 18 },
  heading: { marginTop: 14, marginBottom: 2 },
  words: { marginTop: 4, lineHeight: 21 },
  marked: { textDecorationLine: 'underline' },
  table: { marginLeft: -20, marginVertical: 4, backgroundColor: 'transparent' },
});
