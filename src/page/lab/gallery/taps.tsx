import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Button, Case } from './kit';

export default function Taps() {
  const [likes, setLikes] = useState(0);
  const [greetings, setGreetings] = useState(0);
  return (
    <View style={s.whole}>
      <View style={s.row}>
        <Button name={`打招呼 ${greetings}`} run={() => setGreetings(greetings + 1)} />
        <Button name="以后再说" run={() => setGreetings(0)} plain />
      </View>
      <Case name="没有防连点，空白处也算">
        <Tap onPress={() => setLikes(likes + 1)} style={s.line} testID="like">
          <Txt size={16} color={colors.ink}>
            喜欢
          </Txt>
          <View style={s.row}>
            <Icon name="heart-fill" size={18} color={colors.accent} />
            <Txt size={16} color={colors.muted}>
              {likes}
            </Txt>
          </View>
        </Tap>
      </Case>
    </View>
  );
}

const s = sheet({
  whole: { gap: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', height: 44 },
});
