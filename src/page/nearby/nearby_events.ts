declare module '#/base/events' {
  interface AppEvents {
    /** Scrolls the list of people to the top and refreshes it. */
    'quelvar-back-to-top-nearby': undefined;
  }
}

export {};
