import { ScrollView, View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { trackKeyTaskClose, trackKeyTaskConfirm } from '#/control/track/track_tasks';
import { followLink } from '#/features/links/follow';
import type { KeyTask } from '#/model/task';

const BROWN = colors.bronze;
/** The type of a task to go live. Others are about the matchmaker's team. */
const LIVE = 1;

/** Reminds a matchmaker of what matters most now. */
export const showKeyTask = (task: KeyTask) => void showDialog(<MatchMakerKeyTask task={task} />);

function MatchMakerKeyTask({ task }: { task: KeyTask }) {
  const route = useRoute();
  const [mainTitle, subTitle] = task.titles;
  const start = () => {
    if (!route.close()) return;
    trackKeyTaskConfirm(task);
    followLink(task.jumpUri);
  };
  const close = () => {
    trackKeyTaskClose(task);
    route.close();
  };
  return (
    <View style={s.whole}>
      <View role="dialog" aria-label="重点任务" style={s.card}>
        <View style={s.head}>
          <Img src="images/matchmaker_key_task_bg_header.png" width={325} height={136} style={s.ground} />
          {[mainTitle, subTitle].map((title, i) => (
            <Txt key={i ? 'sub' : 'main'} size={18} weight={700} color={BROWN} lines={1}>
              {title}
            </Txt>
          ))}
          <Txt size={14} color={BROWN} lines={1} style={s.end}>
            {task.taskEndTime}
          </Txt>
        </View>
        <View style={s.body}>
          <Img src="images/matchmaker_key_task_bg_body.png" fit="fill" style={s.filling} />
          <ScrollView style={s.steps} showsVerticalScrollIndicator={false}>
            {task.taskContent.map((step, i) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
              <View key={i} style={s.step}>
                <Img src={step?.src} width={44} height={44} style={s.clear} />
                <Txt size={14} weight={500} color={BROWN} style={s.words}>
                  {step?.content}
                </Txt>
              </View>
            ))}
          </ScrollView>
          <Txt size={12} color={colors.accent} style={s.reward}>
            {task.taskFinishReward}
          </Txt>
        </View>
        <View style={s.foot}>
          <Img src="images/matchmaker_key_task_bg_footer.png" width={325} height={104} style={s.ground} />
          <Tap sinks guard role="button" onPress={start}>
            <Gradient colors={gradients.festive} direction="down" style={s.button}>
              <Txt size={14} weight={600} color={colors.white}>
                {task.jumpText}
              </Txt>
            </Gradient>
          </Tap>
          <Txt size={10} color={BROWN} style={s.tip}>
            {task.taskType === LIVE ? '加油开播吧，坚持就会有回报哟' : '稳定增长的团队可以维持可观的收益哦'}
          </Txt>
        </View>
      </View>
      <Tap role="button" aria-label="关闭" hitSlop={8} onPress={close}>
        <CloseMark on="page" />
      </Tap>
    </View>
  );
}

const s = sheet({
  whole: { alignItems: 'center', gap: 18, flexShrink: 1 },
  card: { width: 325, flexShrink: 1 },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  filling: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  head: { height: 136, paddingTop: 40, paddingHorizontal: 24 },
  end: { marginTop: 6 },
  body: { flexShrink: 1, paddingHorizontal: 16 },
  steps: { flexGrow: 0, borderRadius: 16, backgroundColor: colors.card },
  step: { paddingHorizontal: 14, paddingVertical: 10, flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, lineHeight: 19 },
  reward: { marginTop: 12, textAlign: 'center' },
  foot: { height: 104, paddingTop: 14, alignItems: 'center' },
  button: {
    width: 220,
    height: 44,
    borderRadius: 22,
    borderWidth: 2,
    borderColor: colors.gold,
    alignItems: 'center',
    justifyContent: 'center',
  },
  tip: { marginTop: 10 },
});
