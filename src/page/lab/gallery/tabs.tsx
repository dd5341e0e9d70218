import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { BottomNavBarItem } from '#/components/bottom_nav_bar_item';
import { H_Tab, H_TabBar } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { TitleIndicator } from '#/components/tab/title_indicator';
import { Case } from './kit';
import { person } from './people';

const SONGS = ['推荐', '待唱 3', '唱过', '粤语金曲', '对唱', '经典老歌', '民谣', 'KTV 热榜'];
const HALL = ['推荐', '附近', '交友'];
const HOME = [
  ['one', '暖柚'],
  ['two', '相亲'],
  ['three', '红娘'],
  ['four', '消息'],
  ['five', '关注'],
  ['six', '我的'],
] as const;

export default function Tabs() {
  const [songs] = useState(() => new TabController(1));
  const [hall] = useState(() => new TabController());
  return (
    <View style={s.whole}>
      <Case name="很多标签">
        <H_TabBar
          tabs={SONGS.map((text) => <H_Tab key={text} text={text} />)}
          controller={songs}
          labelColor={colors.ink}
          unselectedLabelColor={colors.faint}
          labelStyle={{ size: 18, weight: 600 }}
          unselectedLabelStyle={{ size: 14 }}
          labelPadding={10}
          indicator={{ color: colors.accent, width: 3 }}
        />
        <View style={s.pages}>
          <H_TabBarView controller={songs}>
            {SONGS.map((text, i) => (
              <Faces key={text} from={i} />
            ))}
          </H_TabBarView>
        </View>
      </Case>
      <Case name="标题">
        <View style={s.titles}>
          <TitleIndicator
            controller={hall}
            itemCount={HALL.length}
            itemBuilder={(i, scale) => (
              <Txt size={24} weight={scale > 0.9 ? 600 : 400} color={colors.ink} style={s.title}>
                {HALL[i]}
              </Txt>
            )}
            itemWidth={55}
            inActiveZoom={0.73}
            showUnderLine
            transformEnd
          />
        </View>
        <View style={s.pages}>
          <H_TabBarView controller={hall}>
            {HALL.map((text, i) => (
              <Faces key={text} from={i * 3 + 1} />
            ))}
          </H_TabBarView>
        </View>
      </Case>
      <Case name="首页底栏">
        <Bar />
      </Case>
    </View>
  );
}

function Bar() {
  const [chosen, setChosen] = useState('two');
  const [isTapped, setTapped] = useState(false);
  const choose = (tabId: string) => {
    setChosen(tabId);
    setTapped(true);
  };
  return (
    <View style={s.faces}>
      {HOME.map(([tabId, title]) => (
        <Tap key={tabId} onPress={() => choose(tabId)}>
          <BottomNavBarItem title={title} tabId={tabId} isSelected={tabId === chosen} isTapped={isTapped} />
        </Tap>
      ))}
    </View>
  );
}

const Faces = ({ from }: { from: number }) => (
  <View style={s.faces}>
    {[0, 1, 2, 3].map((i) => (
      <Img key={i} src={person(from + i).portrait} width={72} height={72} radius={14} />
    ))}
  </View>
);

const s = sheet({
  whole: { gap: 18 },
  titles: { alignItems: 'flex-start' },
  title: { width: 55, textAlign: 'center' },
  pages: { height: 72 },
  faces: { flexDirection: 'row', justifyContent: 'space-between' },
});
