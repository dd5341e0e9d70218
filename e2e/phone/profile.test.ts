import { SYSTEMS, test } from './phone';

const APP = 'quelvar://com.tesmar.morva';

test.concurrent.for(SYSTEMS)(
  '%s: a user records whom she looks for, and another one crops a photo',
  async (system, { take, services: { world }, expect }) => {
    const hers = take(system, { lab: 'home', as: '苏念', link: `${APP}/friend_condition` });
    await hers.tap('苏念');
    await hers.tap('说出你的征友条件');
    await hers.tap('开始录制'); // asks for the microphone
    await hers.tap('开始录制');
    await hers.see('5S');
    await hers.tap('停止录制');
    await hers.tap('播放');
    await hers.tap('确认');
    await hers.miss('语音录制');
    await hers.tap('确认');
    await expect.poll(() => world.named('苏念')?.voice_info).toMatchObject({ voice_audit_status: 1 });

    const his = take(system, { lab: 'home', as: '陈默', link: `${APP}/personal/edit?refresh_user=0&show_type=0` });
    await his.tap('陈默');
    await his.tap('添加照片');
    await his.tap('从相册选择');
    await his.tap('确定');
    await his.see('照片4');
  },
);
