import { refuse } from '../refusal';
import { after } from './after';
import { published } from './effects';
import { YUAN } from './money';
import { dayOf, type Person, timeOf } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import { Ctrl, tellRoom } from './room_messages';
import type { Room } from './rooms';
import type { World } from './world';

interface Task {
  id: number;
  title: string;
  desc: string;
  /** In yuan. */
  reward: number;
  isDone(world: World, uid: number): boolean;
  /** Further fields of the task's record. */
  more?: () => Record<string, unknown>;
}

const DIAMONDS = 1;
const RAIN = 3000;
const SOON = 3000;
/** Time between two notices. */
const SEEN = 10_000;

const today = () => timeOf(`${dayOf()} 00:00:00`);

const seconds = (time: string) => Math.floor(timeOf(`${dayOf()} ${time}`) / 1000);
const income = { jump_type: 1, jump_target: 'income' };
const page = { jump_type: 2, jump_target: '/sandbox/web/hn-task' };

/** What matchmakers can earn every day. */
const tasks: Task[] = [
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
    isDone({ people, rooms }, uid) {
      const since = rooms.with(uid)?.startedAt ?? Infinity;
      return rooms.turns.of(uid).some((id) => people.get(id)?.gender === 1 && rooms.turns.time(id, uid) > since);
    },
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

/** Seconds between two rounds of red packets. */
const ROUND = 900;

/** Tasks and their rewards. Each counts once a day. */
export class Rewards {
  /** Matchmakers who have signed the contract for payments. */
  readonly contracts = new Set<number>();
  readonly #world: World;
  readonly #given = new Set<string>();

  constructor(world: World) {
    this.#world = world;
  }

  has(uid: number, what: string | number): boolean {
    return this.#given.has(`${uid} ${what} ${dayOf()}`);
  }

  /** Marks something as given today. False if it already was. */
  #give(uid: number, what: string | number): boolean {
    const isNew = !this.has(uid, what);
    this.#given.add(`${uid} ${what} ${dayOf()}`);
    return isNew;
  }

  /** All tasks, with whether each is done and paid. */
  tasksOf(uid: number) {
    return tasks.map((task) => {
      const isDone = this.has(uid, `done ${task.id}`) || task.isDone(this.#world, uid);
      if (isDone) this.#give(uid, `done ${task.id}`); // for the whole day
      return { ...task, isDone, isPaid: this.has(uid, task.id) };
    });
  }

  /** Tasks that are done but not paid yet. */
  waitingFor(uid: number) {
    return this.tasksOf(uid).filter(({ isDone, isPaid }) => isDone && !isPaid);
  }

  /** Tasks that were done since the last call. */
  news(uid: number) {
    return this.tasksOf(uid).filter(({ id, isDone }) => isDone && this.#give(uid, `told ${id}`));
  }

  claim(uid: number, taskId: number, kind: number) {
    const task = this.tasksOf(uid).find(({ id }) => id === taskId);
    if (!task?.isDone) throw refuse(1921, '任务还没有完成');
    if (!this.#give(uid, taskId)) throw refuse(1922, '奖励已领取');
    const paid = kind === DIAMONDS ? 'diamond' : 'coin';
    this.#world.money.earn(uid, paid, task.reward * YUAN[paid], task.title);
  }

  /** Rewards the first share of a kind. Returns the diamonds. */
  share(uid: number, kind: string): number {
    const reward = this.#give(uid, kind) ? 2 : 0;
    if (reward) this.#world.money.earn(uid, 'diamond', reward, '分享奖励');
    return reward;
  }

  /** Gives a matchmaker one packet from the rain of red packets. */
  catchRedPacket({ id, role }: Person) {
    if (role !== 1) throw refuse(403, '仅红娘月老可参与');
    if (!this.#give(id, 'rain')) throw refuse(1923, '今天已经参与过了');
    after(RAIN, () => {
      const yuan = 1 + (id % 5);
      const movie = published('send_red_packet_start.svga', 'public/images');
      this.#world.money.earn(id, 'gold', yuan * YUAN.gold, '红包雨');
      tellUser(this.#world, id, PrivateCtrl.RedPacketCaught, {
        reward_lucky_flag: 1,
        reward_title: '恭喜你抢到红包',
        reward_subtitle: '已放入活动礼包',
        reward_money: String(yuan),
        reward_money_company: '元',
        reward_image_url: '/sandbox/poster/result.png',
        reward_svga_url: movie.url,
        reward_svga_md5: movie.md5,
      });
    });
  }
}

/** Tells a matchmaker in her room which tasks are done. */
export function tellTasks(world: World, room: Room) {
  if (world.people.get(room.owner)?.role !== 1 || !world.messages.isHere(room.owner)) return;
  for (const [i, { title, reward }] of world.rewards.news(room.owner).entries()) {
    const told = {
      text: `${title}已完成，${reward}元待领取`,
      text_color: '#FFFFFF',
      msg_color: '#DF2464',
      msg_icon: '/sandbox/icon/red-envelope.png',
      jump_uri: 'quelvar://com.tesmar.morva/room/embed_page?embed_page_url=/sandbox/web/rewards&height=420',
    };
    after(SOON + i * SEEN, () => tellRoom(world, room, Ctrl.TaskDone, told));
  }
}

/** After a broadcast the matchmaker chooses how to be paid. */
export function offerRewards(world: World, uid: number) {
  const waiting = world.rewards.waitingFor(uid);
  if (world.people.get(uid)?.role !== 1 || !waiting.length) return;
  const data = world.rewards.tasksOf(uid).map(({ id, title, reward, isDone, isPaid }) => ({
    ...{ task_id: id, title, reward, need_reward: isDone ? 1 : 0, is_receive: isPaid ? 1 : 0 },
    ...{ receive_diamond: reward * YUAN.diamond, receive_coin: reward * YUAN.coin },
    ...{ recall_url: '/api/redbag/claim', sub_title: '已领取' },
  }));
  const totle_reward = data.reduce((all, { reward }) => all + reward, 0);
  after(SOON, () => tellUser(world, uid, PrivateCtrl.RewardCentre, { totle_reward, random_reward: 0, data }));
}
