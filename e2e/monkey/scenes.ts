const enter = (who: string, whose: string) => `${who} follow enter_room?live_user_id={${whose}}`;
const host = (...kind: string[]) => [
  ...['follow open_room', 'tap "同意并继续"', ...kind.map((name) => `tap "${name}"`), 'tap "开启直播"'].map(
    (line) => `红娘晓月 ${line}`,
  ),
  enter('陈默', '红娘晓月'),
  enter('苏念', '红娘晓月'),
];

/**
 * How rounds begin, as lines of a diary: places where players hardly ever come by chance. `{苏念}` stands for that user's
 * id.
 */
export const SCENES: readonly (readonly string[])[] = [
  ['陈默 follow im_screen?target_id={苏念}', '陈默 tap "视频通话"', '苏念 tap "接听"'],
  host('专属相亲'),
  host('多人场', '点歌厅'),
  [enter('陈默', '月老阿诚'), enter('苏念', '月老阿诚')],
  host(),
  [enter('陈默', '月老子谦'), enter('苏念', '月老子谦')],
  ['陈默 follow charge', '苏念 follow wallet', '红娘晓月 follow group_screen?group_id=3001'],
  host('多人场', '天使场'),
  ['陈默 follow match_page', '苏念 follow match_page', '红娘晓月 follow task_center'],
  host('多人场', '七人语音'),
];
