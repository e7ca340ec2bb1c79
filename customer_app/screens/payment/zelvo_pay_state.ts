/** What the payment needs to know of the wallet. The app can't open the wallet yet, so nobody is signed in to it. */
export const zelvoPayState = {
  isPageLoading: false,
  /** Signed in, with access. */
  isReady: false,
};
