import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { GreetingTexts } from '#/control/config/when_needed';

const rule = (title: string, ...paragraphs: string[]) => ({ title, content: paragraphs.join('\n\n') });

const builtIn = {
  coolDown: '当已回复你的用户超过10个，60分钟限制后系统才会继续给你分配用户。完成聊聊交友任务，能马上解除限制哦。',
  limit: '你今日分配的用户已经达到了数量上限，快去和用户聊天完成任务吧~',
  rules: [
    rule(
      '1.什么是聊聊交友？',
      '聊聊交友是暖柚为红娘/月老提供的更便捷的服务用户相亲的功能，该功能仅红娘或月老可参与。',
      '通过聊聊交友，红娘/月老不仅可以为用户提供相亲服务，还可以通过与我们推荐的用户进行聊天获得奖励。',
    ),
    rule(
      '2.聊聊交友怎么赚钱呢？',
      '首先红娘/月老需要将匹配开关打开，打开后系统每天会向每个红娘/月老推荐属于你的专属相亲用户，你可以向用户发出消息进行聊天完成任务。',
      '与分配的用户有效聊天超过3句，即可获得系统替用户赠送的第一个礼物（10钻石），有效聊天超过5句，即可获得系统替用户赠送的第二个礼物（15钻石）。',
      '完成任务是有倒计时的哦，任务需在倒计时内完成才能获得奖励。',
    ),
    rule(
      '3.为什么每个用户的任务完成时间不一样？',
      '针对每个用户的在平台活跃程度，系统为每个用户设定了一个任务完成时间，大家需要在倒计时期间完成聊天任务才能获取奖励哦。',
    ),
    rule(
      '4.什么样的聊天消息才能完成任务呢？',
      '你和用户聊天，你一句，他一句，至少1个回合才能算有效聊天。',
      '聊天内容需要是正常交友，积极健康，符合平台规范的。',
      '部分系统消息不会算入任务中，所以要多和用户交流，且多聊些大家感兴趣的话题，引起互相的共鸣。',
    ),
    rule(
      '5.其他',
      '聊聊交友分配用户时，若分配给你的用户已有10个回复了你的消息，且你都没有完成任务，则系统将进入60分钟的停止分配。若你至少完成了1个用户任务，则系统将解除限制。',
      '每日系统分配给你的用户是有上限的，若你当日没有对回复你的用户聊天，则系统将会对你分配的用户上限进行减少。',
    ),
    rule('6.奖励相关', '平台有权利对奖励进行相应的调整，同时一旦发现有违规用户行为，将直接对应用户的奖励发放。'),
    rule(' 7.帮助', '相关问题可以咨询平台培训老师，可以扫二维码拨打电话。'),
  ],
};

/** What matchmakers are told of paid greetings: by the server, or else by the app. */
export function greetingTexts(): Pick<GreetingTexts, 'coolDown' | 'limit'> & {
  rules: readonly { title: string; content: string }[];
} {
  const { rules, coolDown, limit } = DorvZTConfigManager.instance.paidGreetingTexts ?? {};
  return {
    rules: rules?.length ? rules : builtIn.rules,
    coolDown: coolDown || builtIn.coolDown,
    limit: limit || builtIn.limit,
  };
}
