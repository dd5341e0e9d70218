import { useRef, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Pages, type PagesHandle } from '#/base/views/pages';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Case } from './kit';
import { people, person } from './people';

const BANNERS = [
  ['今晚八点，多人派对', '二十位新朋友正在路上', colors.accentSoft, '#ff4b7d'],
  ['语音聊天，轻松开口', '不露脸也能认识一个人', '#9d85ff', '#6f5bf5'],
  ['红娘若溪今天牵线 12 对', '送你一次免费连线', '#ffb45e', '#ff8a3c'],
] as const;
const TABS = ['推荐', '附近', '交友'];

export default function Turning() {
  return (
    <View style={s.whole}>
      <Carousel everyMs={3000} loop dots style={s.banner}>
        {BANNERS.map(([title, words, from, to], i) => (
          <Gradient key={title} colors={[from, to]} direction="diagonal" style={s.slide}>
            <View style={s.words}>
              <Txt size={18} weight={700} color={colors.white}>
                {title}
              </Txt>
              <Txt size={12} color="rgba(255, 255, 255, 0.85)">
                {words}
              </Txt>
            </View>
            <Img src={person(i + 3).portrait} width={64} height={64} radius={32} style={s.face} />
          </Gradient>
        ))}
      </Carousel>
      <Case name="自下而上的消息">
        <Carousel everyMs={2000} loop vertical style={s.news}>
          {people.slice(0, 4).map(({ name }, i) => (
            <View key={name} style={s.piece}>
              <Txt size={14} color={colors.muted} lines={1}>
                <Txt color={colors.accent}>{name}</Txt> 和 <Txt color={colors.accent}>{person(i + 4).name}</Txt>{' '}
                牵手成功
              </Txt>
            </View>
          ))}
        </Carousel>
      </Case>
      <Tabs />
    </View>
  );
}

function Tabs() {
  const pages = useRef<PagesHandle>(null);
  const [page, setPage] = useState(0);
  return (
    <View>
      <View style={s.tabs}>
        {TABS.map((name, i) => (
          <Tap key={name} onPress={() => pages.current?.slideTo(i)}>
            <Txt
              size={i === page ? 20 : 15}
              weight={i === page ? 700 : 400}
              color={i === page ? colors.ink : colors.muted}
            >
              {name}
            </Txt>
          </Tap>
        ))}
      </View>
      <Pages ref={pages} onPage={setPage} style={s.pages}>
        {TABS.map((name, i) => (
          <View key={name} style={s.faces}>
            {[0, 1, 2, 3].map((k) => (
              <Img key={k} src={person(i * 3 + k).portrait} width={68} height={68} radius={14} />
            ))}
          </View>
        ))}
      </Pages>
    </View>
  );
}

const s = sheet({
  whole: { gap: 16 },
  banner: { height: 96, borderRadius: 16, overflow: 'hidden' },
  slide: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16 },
  words: { flex: 1, gap: 4 },
  face: { borderWidth: 2, borderColor: 'rgba(255, 255, 255, 0.7)' },
  news: { height: 32, borderRadius: 16, overflow: 'hidden', backgroundColor: colors.ground },
  piece: { flex: 1, justifyContent: 'center', paddingHorizontal: 12 },
  tabs: { flexDirection: 'row', alignItems: 'center', gap: 16, height: 40 },
  pages: { height: 72 },
  faces: { flexDirection: 'row', justifyContent: 'space-between' },
});
