/** The names of the wallet's pages on the navigator, and of the host's page that a payment goes back to. */
declare module "toolkit/navigator.ts" {
  interface Routes {
    zelvoPayHome: true;
    OrderPaymentView: true;
    requestMoneyGroups: true;
    /** Of money that has moved. */
    walletReceipt: true;
  }
}

export {};
