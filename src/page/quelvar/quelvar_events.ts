declare module '#/base/events' {
  interface AppEvents {
    /** Leads back to the top of the list of people, which begins anew. */
    'quelvar-back-to-top-nearby': undefined;
    /** The configuration may want other lists by now. */
    refresh_quelavr_tab: undefined;
    /** Back to the first list. */
    selectIndexPageIntroduce: undefined;
  }
}

export {};
