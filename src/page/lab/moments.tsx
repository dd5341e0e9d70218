import { nav } from '#/base/navigation';
import { enterAsAsked } from './home';
import { Ways } from './ways';

const topic = (topicCode: string, topicName: string) =>
  enterAsAsked(() => nav.push('/near_action_page', { type: 1, topicCode, topicName }));

/** Moments over a home page. */
export default function MomentsLab() {
  return (
    <Ways
      ways={{
        下班路上: topic('5', '下班路上'),
        牵手成功: topic('6', '牵手成功'),
        杭州: enterAsAsked(() => nav.push('/near_action_page', { type: 2, locationName: '浙江·杭州' })),
      }}
    />
  );
}
