import { afterEach, expect, test, vi } from 'vitest';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { SignTaskModel, TaskNotificationModel } from '#/model/task';
import { taskPops } from './sign_in';
import { buildWidgetDesc } from './task_pop_look';

afterEach(() => taskPops.reset());

const rose = { reward_name: '玫瑰', reward_num: 3, desc: '送给心动的人' };
const money = { reward_type: 'money', reward_num: 250, reward_unit: '元' };
const task = (...task_reward_list: object[]) =>
  TaskNotificationModel.fromJson({
    task_type: 'growing',
    task_name: '完善资料',
    jump_text: '去看看',
    task_reward_list,
  });

test.each([
  ['one reward', task(rose), ['one', '获得奖励', '恭喜完成完善资料任务', '去看看', '送给心动的人', '玫瑰*3']],
  ['two', task(rose, money), ['two', '获得奖励', '恭喜完成完善资料任务', '去看看', undefined, '玫瑰*3 10.00元']],
  ['more than have a place', task(rose, rose, rose, rose), [undefined, '获得奖励', '恭喜完成完善资料任务', '去看看']],
  ['today', SignTaskModel.fromJson({ today: [rose] }), ['one', '签到奖励', '每日连续签到可获得丰厚奖励哦', '立即领取']],
  ['tomorrow, too', SignTaskModel.fromJson({ today: [rose], tomorrow: [money] }), ['days', '签到奖励']],
])('the pop-up for %s', (_, reward, expected) => {
  const look = buildWidgetDesc(reward);
  const labels = look?.topGiftList.map(({ label }) => label).join(' ');
  const told = [look?.viewType, look?.title, look?.desc, look?.btnText, look?.giftDesc, labels];
  expect(told.slice(0, expected.length)).toEqual(expected);
});

test('a task without a list of rewards shows nothing', () => {
  expect(buildWidgetDesc(TaskNotificationModel.fromJson({ task_name: '签到' }))).toBeUndefined();
});

test('what a web page has claimed is shown as a reward', () => {
  const claimed = { reward_title: '玫瑰', reward_type: 'gift', reward_num: 3, reward_icon: 'u' };
  const reward = TaskNotificationModel.fromBoxAndWishJson(claimed);
  const look = reward && buildWidgetDesc(reward);
  expect([look?.title, look?.desc]).toEqual(['获得奖励', '恭喜获得以下奖励']);
  expect(look?.topGiftList).toMatchObject([{ label: '玫瑰*3', iconLarge: 'u' }]);
  expect(reward?.toJson()).not.toHaveProperty('task_reward_list');
});

test('a card for the mic that was won by signing in is of use in a room', () => {
  const reward = task({ reward_type: 'roomcard' });
  taskPops.keepCard(reward);
  expect(buildWidgetDesc(reward)?.viewType).toBe('one');
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue({ roomInfo: { creator: { gender: 1 } } } as RoomController);
  expect(buildWidgetDesc(reward)).toMatchObject({ viewType: 'linkCard', desc: '面对面相亲，享受专业红娘相亲服务' });
  expect(buildWidgetDesc(task({ reward_type: 'roomcard' }))?.viewType).toBe('one');
});
