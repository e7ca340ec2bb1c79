/** The names of the wallet's pages on the navigator, and of the host's page that a payment goes back to. */
declare module "toolkit/navigator.ts" {
  interface Routes {
    zelvoPayHome: true;
    OrderPaymentView: true;
    requestMoneyGroups: true;
    /** The first of the wallet's pages over another page from which one signs in. */
    walletPages: true;
    /** Of money that has moved. */
    walletReceipt: true;
  }
}

export {};
