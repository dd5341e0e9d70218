import {
  type PickerAdapter,
  PickerDataAdapter,
  StringPickerAdapter,
  StringPickerColumn,
} from '#/base/views/picker_adapters';
import { placeWheels } from '#/components/answers/ask';
import {
  CARS,
  EDUCATIONS,
  HEIGHTS,
  HOUSES,
  INCOMES,
  JOBS,
  MARRIAGE_PLANS,
  WEIGHTS,
} from '#/components/answers/options';
import { Gender } from '#/model/gender';
import { NO_PROFESSION } from '#/model/profile';
import type { UserInfo } from '#/model/user';
import type { TextField } from '../questions';

interface FillInQuestion {
  /** Of the answer, as the server knows it. */
  key: string;
  title: string;
  /** As the statistics call it. */
  name: string;
  isOpen(user: UserInfo): boolean;
  wheels(user: UserInfo): PickerAdapter;
  /** By the chosen rows. */
  read(rows: readonly string[]): unknown;
}

const wheel = (texts: readonly string[], selected?: string) =>
  new StringPickerAdapter([new StringPickerColumn(texts, selected)]);
const text = (rows: readonly string[]) => rows[0] ?? '';
const number = (rows: readonly string[]) => Number.parseInt(rows[0] ?? '', 10) || 0;

/** A question with a few texts to choose from. `field`: where the user's record keeps the answer. */
const choice = (
  about: Pick<FillInQuestion, 'key' | 'title' | 'name'>,
  field: TextField,
  texts: readonly string[],
): FillInQuestion => ({
  ...about,
  isOpen: (user) => !user[field],
  wheels: () => wheel(texts),
  read: text,
});

const MARRIAGES = ['未婚', '离异', '离异带子女', '丧偶'];

const isMale = ({ gender }: UserInfo) => gender === Gender.male;

const BASICS: readonly FillInQuestion[] = [
  {
    key: 'hometown',
    title: '选择你的家乡',
    name: 'hometown',
    isOpen: ({ hometown }) => !hometown,
    wheels: () => placeWheels(),
    read: (places) => places.join('·'),
  },
  {
    key: 'height',
    title: '选择你的身高',
    name: 'height',
    isOpen: ({ height }) => !height,
    wheels: (user) => wheel(HEIGHTS, isMale(user) ? '170cm' : '155cm'),
    read: number,
  },
  choice({ key: 'monthly_income', title: '选择你的月收入', name: 'income' }, 'monthlyIncome', INCOMES),
  choice({ key: 'education', title: '选择你的学历', name: 'edu' }, 'education', EDUCATIONS),
  {
    key: 'profession',
    title: '选择你的行业',
    name: 'profession',
    isOpen: ({ profession }) => !profession || profession === NO_PROFESSION,
    wheels: () => new PickerDataAdapter(JOBS),
    read: (rows) => rows.at(-1) ?? '',
  },
];

const DETAILS: readonly FillInQuestion[] = [
  {
    key: 'weight',
    title: '选择你的体重',
    name: 'weight',
    isOpen: ({ weight }) => !weight,
    wheels: (user) => wheel(WEIGHTS, isMale(user) ? '65kg' : '50kg'),
    read: number,
  },
  choice({ key: 'marriage_status', title: '选择你的婚姻状况', name: 'marriage' }, 'marriageStatus', MARRIAGES),
  choice({ key: 'car_status', title: '选择你是否购车', name: 'car' }, 'carStatus', CARS),
  choice({ key: 'house_status', title: '选择你是否购房', name: 'house' }, 'houseStatus', HOUSES),
  choice({ key: 'marriage_plan', title: '选择你想何时结婚', name: 'when' }, 'marriagePlan', MARRIAGE_PLANS),
  {
    key: 'personality_tag',
    title: '选择你的标签',
    name: 'tag',
    isOpen: (user) => !user.getCheckPersonalityTag && user.getPersonalityTags.length > 0,
    wheels: (user) => wheel(user.getPersonalityTags),
    read: text,
  },
];

export const QUESTION_COUNT = BASICS.length + DETAILS.length;

/** The questions without an answer. The one with the key `first` begins, and the others of its group follow. */
export function openQuestions(user: UserInfo, first?: string): FillInQuestion[] {
  const groups = DETAILS.some(({ key }) => key === first) ? [DETAILS, BASICS] : [BASICS, DETAILS];
  return groups.flatMap((group) => {
    const open = group.filter((question) => question.isOpen(user));
    return [...open.filter(({ key }) => key === first), ...open.filter(({ key }) => key !== first)];
  });
}
