/** What becomes of a private, group or system message on the device. Those of chat rooms are never kept. */
interface Keeping {
  /** It stays in the conversation's history. */
  kept: boolean;
  /** It counts as unread. */
  counted: boolean;
}

const keptAndCounted = [
  'RC:TxtMsg',
  'RC:ImgMsg',
  'RC:HQVCMsg',
  'QV:VoiceMsg',
  'QV:LikeMsg',
  'QV:FollowMsg',
  'QV:ArticleMsg',
  'QV:PrivateCtrlMsgPC',
  'QV:GroupCtrlMsgPC',
];
const keptOnly = ['QV:PrivateCtrlMsgP', 'QV:GroupCtrlMsgPersisted'];

/** All other kinds reach the app once, later if it is away, and leave no trace. */
export function keepingOf(objectName: string): Keeping {
  const counted = keptAndCounted.includes(objectName);
  return { kept: counted || keptOnly.includes(objectName), counted };
}
