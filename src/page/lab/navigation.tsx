import { type ReactNode, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { addLayer, nav, showDialog, showSheet, useBack, useCovered, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showToastWidget } from '#/utils/toast/toast_util';

const LAB = { name: 'navigation' };
const TINTS = [colors.accent, '#ff8a3d', '#8a5cf6', '#22a3a0', '#3d7dff'];

/** Pages, dialogs, sheets, layers and toasts over one another. */
export default function NavigationLab() {
  const route = useRoute();
  const [depth] = useState(() => nav.stack.length);
  const [answer, setAnswer] = useState('还没有');
  const [covers, setCovers] = useState(0);
  const [panel, setPanel] = useState(false);
  const show = (result: unknown) => setAnswer(String(result ?? '没有结果'));

  useCovered(
    () => setCovers((n) => n + 1),
    () => {},
  );
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      <View style={[s.head, { backgroundColor: TINTS[depth % TINTS.length] }]}>
        <Txt size={14} color="rgba(255,255,255,0.8)">
          导航
        </Txt>
        <Txt size={30} weight={700} color={colors.gold}>{`第 ${depth} 层`}</Txt>
        <Txt size={14} color={colors.gold}>{`答复：${answer}`}</Txt>
        <Txt size={14} color={colors.gold}>{`被页面盖住 ${covers} 次`}</Txt>
      </View>

      <Group title="页面">
        <Action name="打开一页" run={async () => show(await nav.push('/lab', LAB))} />
        <Action name="带着结果返回" run={() => route.close(`第 ${depth} 层说好`)} />
        <Action name="换成新的一页" run={() => nav.replace(route, '/lab', LAB)} />
        <Action name="回到试验场" run={() => nav.popUntil((below) => below === nav.stack[1])} />
        <Action name="只留首页" run={() => nav.pushAbove('/', '/lab', LAB)} />
        <Action name="全部重来" run={() => nav.reset('/lab', LAB)} />
        <Action
          name="透明页"
          run={async () => show(await nav.pushView(<Window />, { transparent: true, transition: 'fade' }))}
        />
        <Action name="出错的页" run={() => nav.pushView(<Broken />)} />
      </Group>
      <Group title="页面之上">
        <Action name="弹窗" run={async () => show(await askDialog())} />
        <Action
          name="必须回答的弹窗"
          run={async () => show(await showDialog(<MustAnswer />, { dismissible: false }))}
        />
        <Action name="底部面板" run={async () => show(await showSheet(<Choices />))} />
        <Action name="整页面板" run={async () => show(await showSheet(<Choices rows={30} />, { full: true }))} />
        <Action name="提示" run={() => showToastWidget('已保存')} />
        <Action name="长提示" run={() => showToastWidget('网络不太好，消息会在连接恢复以后自动发送')} />
        <Action name="浮层" run={showFloat} />
        <Action name="先关面板再返回" run={() => setPanel(true)} />
        {panel && <Panel onClose={() => setPanel(false)} />}
      </Group>
    </ScrollView>
  );
}

const askDialog = () => showDialog<string>(<Question />);

function Question() {
  const route = useRoute();
  return (
    <View style={s.dialog}>
      <Txt size={18} weight={600} color={colors.ink}>
        喜欢这里吗？
      </Txt>
      <Txt size={14} color={colors.muted} style={s.words}>
        点外面、按返回键或选一个答案，弹窗都会关上。
      </Txt>
      <Button name="弹出提示" run={() => showToastWidget('弹窗上面的提示', { duration: 60_000 })} plain />
      <Button name="喜欢" run={() => route.close('喜欢')} />
    </View>
  );
}

function MustAnswer() {
  const route = useRoute();
  useBack(() => true);
  return (
    <View style={s.dialog}>
      <Txt size={18} weight={600} color={colors.ink}>
        请选一个答案
      </Txt>
      <Button name="知道了" run={() => route.close('知道了')} />
    </View>
  );
}

function Choices({ rows = 3 }: { rows?: number }) {
  const route = useRoute();
  const [answer, setAnswer] = useState('');
  return (
    <View style={s.sheet}>
      <View style={s.grip} />
      <Txt size={18} weight={600} color={colors.ink} style={s.name}>{`底部面板${answer && `：${answer}`}`}</Txt>
      <ScrollView>
        <Action name="在上面弹窗" run={async () => setAnswer((await askDialog()) ?? '没有结果')} />
        <Action
          name="关上并打开一页"
          run={() => {
            route.close('打开了一页');
            void nav.push('/lab', LAB);
          }}
        />
        {Array.from({ length: rows }, (_, i) => `第 ${i + 1} 项`).map((name) => (
          <Action key={name} name={name} run={() => route.close(name)} />
        ))}
      </ScrollView>
    </View>
  );
}

function Panel({ onClose }: { onClose: () => void }) {
  useBack(() => {
    onClose();
    return true;
  });
  return <Action name="面板开着，返回键先关它" run={onClose} />;
}

/** A page through which the one below is seen. */
function Window() {
  const route = useRoute();
  return (
    <View style={s.window}>
      <Button name="看得见下面" run={() => route.close('看过了')} />
    </View>
  );
}

function Broken(): ReactNode {
  throw new Error('This page fails on purpose');
}

function showFloat() {
  const remove = addLayer(
    <Layer right={16} bottom={40}>
      <Tap sinks style={s.float} onPress={() => remove()}>
        <Txt size={14} weight={600} color={colors.gold}>
          点我收起
        </Txt>
      </Tap>
    </Layer>,
  );
}

function Group({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={s.group}>
      <Txt size={14} color={colors.faint} style={s.title}>
        {title}
      </Txt>
      <View style={s.actions}>{children}</View>
    </View>
  );
}

function Action({ name, run }: { name: string; run: () => void }) {
  return (
    <Tap style={s.action} onPress={run}>
      <Txt size={16} color={colors.ink}>
        {name}
      </Txt>
    </Tap>
  );
}

function Button({ name, run, plain }: { name: string; run: () => void; plain?: boolean }) {
  return (
    <Tap sinks style={[s.button, plain && s.plain]} onPress={run}>
      <Txt size={16} weight={600} color={plain ? colors.accent : colors.gold}>
        {name}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  content: { padding: 16, paddingTop: 24, gap: 16 },
  head: { padding: 20, gap: 4, borderRadius: 20 },
  group: { gap: 8 },
  title: { marginLeft: 4 },
  actions: { borderRadius: 16, backgroundColor: colors.card, boxShadow: shadows.card },
  action: { height: 48, paddingHorizontal: 16, justifyContent: 'center' },
  dialog: { width: 290, padding: 24, gap: 12, borderRadius: 20, alignItems: 'center', backgroundColor: colors.card },
  words: { textAlign: 'center', lineHeight: 21, marginBottom: 8 },
  button: {
    height: 46,
    width: 230,
    borderRadius: 23,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  plain: { backgroundColor: '#fff0f4' },
  sheet: {
    flexShrink: 1,
    paddingTop: 10,
    paddingBottom: 20,
    alignItems: 'stretch',
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: colors.card,
  },
  name: { marginLeft: 16, marginBottom: 6 },
  grip: { width: 36, height: 4, borderRadius: 2, alignSelf: 'center', marginBottom: 14, backgroundColor: '#e3dfe8' },
  window: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(43, 26, 51, 0.35)' },
  float: { height: 44, paddingHorizontal: 20, borderRadius: 22, justifyContent: 'center', backgroundColor: colors.ink },
});
