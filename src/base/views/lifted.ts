/** Phones send no tap after a long press. */
export const ignoreLift = () => {};
