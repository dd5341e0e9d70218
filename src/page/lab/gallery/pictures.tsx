import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { person } from './people';

const { portrait } = person(1);
const nowhere = `${settings.server}/sandbox/nothing.png`;

export default function Pictures() {
  const cases = [
    ['圆角', <Img key="" src={portrait} width={72} height={72} radius={16} />],
    ['头像', <Img key="" src={person(4).portrait} width={72} height={72} radius={36} />],
    ['模糊', <Img key="" src={portrait} width={72} height={72} radius={16} blur={6} />],
    ['应用图片', <Img key="" src="images/avatar_default.png" width={72} radius={16} />],
    ['完整', <Img key="" src={portrait} width={72} height={48} radius={8} fit="contain" />],
    ['拉伸', <Img key="" src={portrait} width={72} height={48} radius={8} fit="fill" />],
    ['没有图片', <Img key="" src={nowhere} width={72} height={72} radius={16} />],
    [
      '默认头像',
      <Img key="" src={nowhere} width={72} height={72} radius={36} placeholder="images/avatar_default.png" />,
    ],
  ] as const;
  return (
    <View style={s.grid}>
      {cases.map(([name, picture]) => (
        <View key={name} style={s.cell}>
          <View style={s.picture}>{picture}</View>
          <Txt size={12} color={colors.faint}>
            {name}
          </Txt>
        </View>
      ))}
    </View>
  );
}

const s = sheet({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 14 },
  cell: { width: 74, alignItems: 'center', gap: 6 },
  picture: { height: 72, justifyContent: 'center' },
});
