import { refuse } from '../refusal';
import { after } from './after';
import { dayOf, type Person, timeOf } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

interface Task {
  id: number;
  title: string;
  desc: string;
  /** In yuan. */
  reward: number;
  isDone(world: World, uid: number): boolean;
  /** What the app is told beside that. */
  more?: () => Record<string, unknown>;
}

const YUAN = 25;
const DIAMONDS = 1;
const RAIN = 3000;

const today = () => timeOf(`${dayOf()} 00:00:00`);

const seconds = (time: string) => Math.floor(timeOf(`${dayOf()} ${time}`) / 1000);
const income = { jump_type: 1, jump_target: 'income' };
const page = { jump_type: 2, jump_target: '/sandbox/web/hn-task' };

/** What matchmakers can earn every day. */
export const tasks: Task[] = [
  {
    ...{ id: 1002, title: '今日开播', desc: '开播陪大家聊聊天', reward: 2 },
    isDone: ({ rooms }, uid) => rooms.with(uid)?.owner === uid,
  },
  {
    ...{ id: 1003, title: '今日收到礼物', desc: '直播间收到任意礼物', reward: 3 },
    isDone: ({ money }, uid) => money.earned(uid, 'coin', today()) > 0,
  },
  {
    ...{ id: 1014, title: '恋爱基金', desc: '邀请女嘉宾连麦', reward: 5 },
    isDone: ({ people, rooms }, uid) =>
      rooms.turns.of(uid).some((guest) => people.get(guest)?.gender === 1 && rooms.turns.time(guest, uid) > today()),
  },
  {
    ...{ id: 1004, title: '黄金时段开播', desc: '在最热闹的时候开播', reward: 6 },
    isDone: () => false,
    more: () => ({ ...page, btime: seconds('20:00:00'), etime: seconds('23:30:00') }),
  },
  {
    ...{ id: 1008, title: '限时红包', desc: '开播就能领取本轮红包 ', reward: 4 },
    isDone: () => false,
    more: () => ({ ...income, high_text: '限时', count_down: ROUND - (Math.floor(Date.now() / 1000) % ROUND) }),
  },
];

/** In seconds: after it, red packets are handed out anew. */
const ROUND = 900;

/** What people got for what they did. Everything counts once a day. */
export class Rewards {
  /** Who signed the contract without which nothing is paid out. */
  readonly contracts = new Set<number>();
  readonly #world: World;
  readonly #given = new Set<string>();

  constructor(world: World) {
    this.#world = world;
  }

  has(uid: number, what: string | number): boolean {
    return this.#given.has(`${uid} ${what} ${dayOf()}`);
  }

  /** False where it was given today. */
  #give(uid: number, what: string | number): boolean {
    const isNew = !this.has(uid, what);
    this.#given.add(`${uid} ${what} ${dayOf()}`);
    return isNew;
  }

  /** Of each task, whether it is done and whether it was paid. */
  tasksOf(uid: number) {
    return tasks.map((task) => ({ ...task, isDone: task.isDone(this.#world, uid), isPaid: this.has(uid, task.id) }));
  }

  claim(uid: number, taskId: number, kind: number) {
    const task = this.tasksOf(uid).find(({ id }) => id === taskId);
    if (!task?.isDone) throw refuse(1921, '任务还没有完成');
    if (!this.#give(uid, taskId)) throw refuse(1922, '奖励已领取');
    this.#world.money.earn(uid, kind === DIAMONDS ? 'diamond' : 'coin', task.reward * YUAN, task.title);
  }

  /** The first share of a kind is worth something: gives how many diamonds. */
  share(uid: number, kind: string): number {
    const reward = this.#give(uid, kind) ? 2 : 0;
    if (reward) this.#world.money.earn(uid, 'diamond', reward, '分享奖励');
    return reward;
  }

  /** Red packets rain on matchmakers, and one of them is caught. */
  catchRedPacket({ id, role }: Person) {
    if (role !== 1) throw refuse(403, '仅红娘月老可参与');
    if (!this.#give(id, 'rain')) throw refuse(1923, '今天已经参与过了');
    after(RAIN, () => {
      const yuan = 1 + (id % 5);
      this.#world.money.earn(id, 'gold', yuan * YUAN, '红包雨');
      tellUser(this.#world, id, PrivateCtrl.RedPacketCaught, {
        reward_lucky_flag: 1,
        reward_title: '恭喜你抢到红包',
        reward_subtitle: '已放入活动礼包',
        reward_money: String(yuan),
        reward_money_company: '元',
        reward_image_url: '/sandbox/icon/red-envelope.png',
      });
    });
  }
}
