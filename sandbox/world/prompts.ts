import { PrivateCtrl, tellUser } from './private_messages';
import { REWARDS } from './sign_ins';
import type { Person, World } from './world';

const link = (path: string) => `quelvar://com.tesmar.morva${path}`;

export const diamonds = (reward_num: number, day = 0) => ({
  ...{ icon_large: '/sandbox/icon/gem-stone.png', reward_type: 'diamond', reward_name: '钻石', reward_unit: '颗' },
  ...{ desc: '连续签到，奖励越来越多', reward_num, day },
});

type Told = [ctrl: number, extra: object];

/** Prompts that the server sends by itself. */
const prompts: Record<string, (world: World, person: Person) => Told> = {
  sign({ signIns }, { id }) {
    const { days } = signIns.of(id);
    const rewards = (from: number) => REWARDS.slice(from, from + 1).map((num) => diamonds(num, from + 1));
    return [PrivateCtrl.SignIn, { today: rewards(days), tomorrow: rewards(days + 1) }];
  },
  task: () => [
    PrivateCtrl.TaskFinished,
    {
      ...{ task_type: 'growing', task_name: '上传头像', task_desc: '让大家认识你', task_status: 1 },
      ...{ jump_text: '去看看', jump_uri: link('/task_center') },
      task_reward_list: [
        diamonds(5),
        { ...diamonds(1), icon_large: '/sandbox/icon/rose.png', reward_type: 'gift', reward_name: '玫瑰' },
      ],
    },
  ],
  key: () => [
    PrivateCtrl.KeyTask,
    {
      ...{ jump_text: '去开播', jump_uri: link('/open_room'), task_type: 1, task_title: '重点任务' },
      ...{ task_desc: '今晚开播一小时，奖励翻倍', task_end_time: '今日24:00截止' },
      task_finish_reward: '完成后可得88元红包',
      task_content: [
        { src: '/sandbox/icon/studio-microphone.png', content: '晚上8点到11点之间开播满60分钟' },
        { src: '/sandbox/icon/two-hearts.png', content: '至少为两位嘉宾牵线' },
      ],
    },
  ],
  rain: () => [
    PrivateCtrl.RedPacketRain,
    {
      ...{ activity_title: '红娘专属福利', activity_new_subtitle: '今晚8点 红包雨来袭' },
      ...{ activity_image_url: '/sandbox/poster/rain.png', activity_detail_uri: link('/income') },
      activity_detail_live_room_uri: '',
    },
  ],
};

/** False where there is no such prompt. */
export function prompt(world: World, person: Person, kind: string): boolean {
  const told = Object.hasOwn(prompts, kind) ? prompts[kind]?.(world, person) : undefined;
  if (told) tellUser(world, person.id, ...told);
  return !!told;
}
