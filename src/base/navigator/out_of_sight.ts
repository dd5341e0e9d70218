/** Scroll views lose their place where they have no size, so a covered page is moved away instead. */
export const outOfSight = { transform: [{ translateX: 100_000 }] };
