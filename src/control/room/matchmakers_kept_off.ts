import { showPopAlter } from '#/components/dialog/pop_alter';

/** Matchmakers lead: in rooms for three they are nobody's guests. */
export const showMatchmakersKeptOff = () =>
  showPopAlter({
    content: '红娘/月老不可在普通三人间上男女嘉宾麦位（专属三人间、交友间不限制）',
    buttonList: [{ title: '知道了' }],
  });
