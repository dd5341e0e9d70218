declare module '#/base/events' {
  interface AppEvents {
    /** Leads back to the top of the list of people, which begins anew. */
    'quelvar-back-to-top-nearby': undefined;
  }
}

export {};
