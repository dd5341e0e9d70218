/*
 * Holds the topics and backgrounds that a chat room can pick from, and each room's current choice.
 * A room starts with a topic taken from its id, so that rooms differ: 880001 % 20 is 1, the second
 * topic.
 */
import { perRoom } from './rooms';

const TOPICS = [
  '今天让你笑出来的一件小事',
  '如果明天放假，你最想去哪儿',
  '你收到过最暖的一句话',
  '第一次约会，吃火锅还是喝咖啡',
  '说一首单曲循环过的歌',
  '你家乡最好吃的东西是什么',
  '养猫还是养狗，请开始辩论',
  '理想中的周末是什么样子',
  '最近在追什么剧',
  '小时候的外号',
  '你会为了谁学做饭',
  '一个人旅行去过最远的地方',
  '最想回到哪一年',
  '下雨天适合做什么',
  '拿手菜',
  '说说你的猫',
  '今晚吃什么',
  '心动是什么感觉',
  '第一份工作教会你什么',
  '收到过最好的礼物',
];
/** Dark enough for white text. */
const COLOURS = [0xff3d455e, 0xff4a3b5c, 0xff2f4f4f, 0xff5c3b3b];

/**
 * Ids begin with 1, one more than the place in the list.
 */
export const topics = TOPICS.map((topic, i) => ({ id: i + 1, topic, create_time: '2026-01-01 12:00:00' }));
export const backgrounds = COLOURS.map((color, i) => ({
  id: i + 1,
  url: `/sandbox/poster/evening-${i + 1}.png`,
  color,
}));

export const chatConfig = () => ({ bgimg: backgrounds, topic: topics });

/** What a chat room has chosen. */
export const choiceOf = perRoom(({ id }) => ({
  topic: topics[Number(id) % topics.length],
  background: backgrounds[0],
}));
