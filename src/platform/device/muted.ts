/** Whether the phone is muted. Then only sounds that the user has started may play. iPhones ensure that themselves. */
export const isMuted = () => false;
/** Whether it shouldn't vibrate either. */
export const isSilent = () => false;
