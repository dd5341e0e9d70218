import { rowsOf } from './table';

/** Questions that two strangers answer for each other, with the answers to choose from. */
export const tasteQuestions = rowsOf(`
周末的早晨，你更想 | 睡到自然醒 | 去吃早茶 | 出门爬山
吵架以后，谁先开口 | 我先 | 你先 | 一起笑场
旅行时你是哪一种人 | 做好攻略 | 走到哪儿算哪儿 | 跟着你走
下雨天最适合 | 煮火锅 | 看老电影 | 听雨发呆
家里的猫打碎了杯子 | 先看猫有没有受伤 | 先拍照 | 先扫地
第一次见面约在哪儿 | 咖啡馆 | 公园 | 菜市场
你说晚安以后会 | 真的睡了 | 再刷一会儿手机 | 想一会儿对方
生日最想收到 | 一封手写信 | 一顿亲手做的饭 | 一次说走就走的旅行`).map(([text = '', ...answers], i) => ({
  id: i + 1,
  text,
  answers: answers.map((answer, at) => ({ id: at + 1, text: answer })),
}));

export const greetings = `
你好呀，很高兴在这里遇见你
今天过得怎么样？
匹配到你，感觉运气不错
先交换一个秘密吧：你最喜欢吃什么？
如果现在可以出发，你想去哪儿？
你的声音会是什么样子呢？
我猜你是个爱笑的人
最近单曲循环的是哪首歌？
你相信一见如故吗？
说说你今天遇到的一件小事吧
你喜欢猫还是狗？
周末一般怎么过？`
  .trim()
  .split('\n');

/** The answers of sample people. */
export const replies = `
哈哈，你说话真有意思
我也是这么想的
真的吗？多说一点
刚下班，看到你的消息心情就好了
这个我得想一想
那你呢？
周末我一般去江边走走
好呀，听你的
我们好像有点默契
再聊一会儿吧，我不困`
  .trim()
  .split('\n');
