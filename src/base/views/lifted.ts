/** Phones tell nobody of a finger that lifts after it has held something. */
export const ignoreLift = () => {};
