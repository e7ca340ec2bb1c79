import {
  type Address,
  billHistory,
  bills,
  cardBills,
  features,
  gateway,
  marketplace,
  middleware,
  moneyRequests,
  openGateway,
  registration,
  reports,
  savedBills,
  uploads,
} from "./services.ts";

/** Every address that the wallet calls. Each knows its service, and so its credentials. */
export const ZPayUrlUtils = {
  // Who the customer is
  bindDeviceForCustomer: middleware`umapi/v1/customer/bind-device`,
  unbindPlatform: middleware`umapi/v1/customer/unbind-platform`,
  umApiHasWallet: middleware`umapi/v1/customer/has-wallet`,
  isMsisdnOccupied: middleware`umapi/v1/customer/is-msisdn-occupied`,
  updatePin: middleware`umapi/v1/customer/update-pin`,
  unbindDeviceUsingPin: middleware`umapi/v1/customer/unbind-device`,
  openAcc: middleware`umapi/v1/customer/open-account`,
  pinVerificationForCustomer: middleware`umapi/v1/customer/zpay/pin-check`,
  otpCheckForCustomer: middleware`umapi/v1/customer/zpay/otp-check`,
  userAppConfig: middleware`umapi/v1/zelvo-pay/user_app_config`,
  setNewPin: middleware`umapi/v1/zelvo-pay/setNewPin`,
  amlLimit: middleware`umapi/v1/zelvo-pay/config/aml`,
  otpGeneratorForForgotPin: middleware`umapi/v1/zelvo-pay/otpgenfor_forgetPin`,
  otpValidatorForForgotPin: middleware`umapi/v1/zelvo-pay/otpValidatefor_forgetPin`,
  zelvoPayHasCustomerData: (msisdn: string) => middleware`umapi/v1/zelvo-pay/${msisdn}/has-cust-wallet`,
  zelvoPayHasMerchantData: (msisdn: string) => middleware`umapi/v1/zelvo-pay/${msisdn}/has-merchant-wallet`,
  submitKyc: middleware`umapi/v2/zelvo-pay/submit-kyc`,
  resendOtpUrl: registration`accountregistration/UpdatePassword`,

  // What the wallet offers
  getAllFeature: features`featapi/v1/features`,
  getFeatureSources: features`featapi/v1/feature-source`,
  sourceGateWay: features`featapi/v1/source-gateway`,
  getZelvoPayAllFeatureGatewayListUrl: features`featapi/v1/feature-gateways`,
  getSourceGatewayAmlDetails: (gatewayId: string, transferChannel: string) =>
    middleware`featapi/v1/source-gateway/${gatewayId}/destination-details?transferChannel=${transferChannel}`,
  getFeaturesStatusUrl: bills`featapi/v1/source-gateway/?isCustomerActive=true&status=active&featureId=7`,

  // Requests for money
  requestMoney: moneyRequests`reqmapi/v1/request-money`,
  receivedRequests: (msisdn: string) => moneyRequests`reqmapi/v1/request-money/${msisdn}/received`,
  sentRequests: (msisdn: string) => moneyRequests`reqmapi/v1/request-money/${msisdn}/sent`,
  rejectRequest: (id: string) => moneyRequests`reqmapi/v1/request-money/${id}/reject`,
  acceptRequest: (id: string) => moneyRequests`reqmapi/v1/request-money/${id}/accept`,
  maxRecipients: moneyRequests`reqmapi/v1/request-money/recipients/max`,
  requestMoneyUserWalletCheck: moneyRequests`reqmapi/v1/request-money/has-wallet`,
  requestLimit: (msisdn: string) => moneyRequests`reqmapi/v1/request-money/${msisdn}/limit`,
  frequentRequest: (msisdn: string) => moneyRequests`reqmapi/v1/request-money/${msisdn}/frequent-request`,
  requestMoneyGroup: moneyRequests`reqmapi/v1/group`,
  /** By the number of their owner. With the id of a group: that group. */
  groupsOf: (owner: string) => moneyRequests`reqmapi/v1/group/${owner}`,
  groupName: (groupId: string) => moneyRequests`reqmapi/v1/group/${groupId}/name`,
  groupMember: (memberId: string) => moneyRequests`reqmapi/v1/group/members/${memberId}`,
  editGroups: (groupId: string) => moneyRequests`reqmapi/v1/group/${groupId}/edit`,

  // Linked accounts
  getLinkedAccount: middleware`lnkaccapi/v1/linked-account`,
  getMiddlewareLinkAccountUrl: (gatewayId: string, msisdn: string) =>
    middleware`lnkaccapi/v1/linked-account?zpayUserMsisdn=${msisdn}&gatewayId=${gatewayId}&isActive=true`,
  getMiddlewareVerifiedOrNotLinkAccountUrl: (gatewayId: string, isVerified: boolean, msisdn: string) =>
    middleware`lnkaccapi/v1/linked-account?zpayUserMsisdn=${msisdn}&gatewayId=${gatewayId}&isVerified=${String(isVerified)}&isActive=true`,
  middlewareMigrateAccountForMiddlewareLinkUrl: (id: string) => middleware`lnkaccapi/v1/linked-account/migrate/${id}`,
  deleteMiddlewareLinkAccountUrl: (id: string) => middleware`lnkaccapi/v1/linked-account/${id}`,
  unlinkMiddlewareLinkedAccount: (id: string) => middleware`lnkaccapi/v1/linked-account/${id}/unlink`,

  // Money in and payments that pass through
  addMoneyMiddlewareCardInitiate: middleware`addmapi/v2/add-money/card/initiate`,
  addMoneyMiddlewareCardCheckTrx: middleware`addmapi/v1/add-money/card/check-trx-status`,
  addMoneyNagadCheckOutTrx: middleware`addmapi/v1/add-money/mfs/initiate/nagad`,
  middlewareAmlForPassThrough: middleware`addmapi/v1/add-money/payment/aml`,

  // Transactions, transfers, payments
  passThroughMakePaymentMiddlewareCardCheckTrx: (id: string) => middleware`trxapi/v1/transactions/${id}`,
  middlewarePendingTrxHistoryGetUrl: (msisdn: string) =>
    middleware`trxapi/v1/transactions?zpayUserWallet=${msisdn}&page=1&pageSize=25&status=pending`,
  middlewareBillPayHistoryGetUrl(msisdn: string, billers: readonly string[]): Address {
    const { service, path } = billHistory`trxapi/v1/transactions/bill-history/${msisdn}`;
    return { service, path: `${path}?billerType=${billers.join(",")}&billType=PREPAID,POSTPAID` };
  },
  middlewareMoneyOutUrl: middleware`tnsmapi/v1/transfer`,
  sendMoneyToUser: middleware`walletpayapi/v1/wallet-transactions/send/c2c`,
  amlForMerchantPaymentAndPassThrough: middleware`walletpayapi/v1/wallet-transactions/payment/aml`,
  /** "bqr" for the QR code of another institution's merchant, else "". */
  merchantPayment: (kind: "" | "bqr") => middleware`walletpayapi/v1/wallet-transactions/payment/${kind}`,

  // Debit card
  doOnboarding: middleware`zelvocardapi/v1/zelvo-card-onboarding`,
  cardApplication: (msisdn: string) => middleware`zelvocardapi/v1/zelvo-card-onboarding/${msisdn}`,
  generateOtpForBankValidation: middleware`zelvocardapi/v1/zelvo-card-onboarding/generate-otp`,
  validateOtpForBankValidation: middleware`zelvocardapi/v1/zelvo-card-onboarding/verify-otp`,
  getAllCardInfo: middleware`zelvocardapi/v1/zelvo-card-infos`,
  getCardTransaction: (msisdn: string) => middleware`zelvocardapi/v1/zelvo-card-transactions/zpayWalletNumber/${msisdn}`,
  getCardTransactionDetails: (id: string) => middleware`zelvocardapi/v1/zelvo-card-transactions/${id}`,
  subscriptionTransaction: middleware`subscrapi/v1/subscription-transaction`,

  // Statements
  requestForStatementUrl: reports`reportapi/zelvo-pay-report/generate`,
  getRequestForStatementUrl: reports`reportapi/zelvo-pay-report/download-list`,
  getPdfUrlFromSecret: reports`reportapi/zelvo-pay-report/download-pdf`,

  // Bills
  getBREBPostPaidBillUrl: bills`ebillapi/v1/electricity-bill/get-bill`,
  initiateBrebPostpaidUrl: bills`ebillapi/v1/electricity-bill/initiate`,
  postpaidBillExecuteUrl: bills`ebillapi/v1/electricity-bill/execute`,
  creditCardBillPay: cardBills`ccbpapi/v1/credit-cards/bill-payments`,
  utilityBillInfoSave: savedBills`utilbillapi/v1/utility-bills`,
  savedBill: (billNumber: string) => savedBills`utilbillapi/v1/utility-bills/${billNumber}`,
  getBillUrl: openGateway`ublpinapi/bill-pay/get-Bill`,
  gteBillPaymentHistoryListUrl: gateway`ublpinapi/bill-pay/get-billhistory`,

  // The older gateway
  getBalanceUrl: (msisdn: string) => gateway`v1/accservice/account/balance/${msisdn}`,
  validatePinUrl: openGateway`registration/accountregistration/PINVALIDATE`,
  getTransactionResultUrl: gateway`jrxapi/JsonRx/GetTransactionResult`,
  transferUrl: gateway`remittance/transfer/send`,
  transactionHistoryUrl: gateway`fapprs/report/usertransectionreport`,
  imageUploadUrl: uploads`fsapi/image-upload/single`,
  getOperatorListUrl: gateway`tpupsapi/recharge/operator-list`,
  topUpExecuteUrl: gateway`ctpupsapi/recharge`,
  activeMfsUrl: gateway`mfsinapi/active-mfs`,
  mfsRecentListUrl: gateway`mfsinapi/link-account/link-list`,
  createLinkNagadUrl: gateway`mfsinapi/link-account/create-link`,
  verifyLinkNagadUrl: gateway`mfsinapi/link-account/verify-link`,
  mfsRecentDeleteUrl: gateway`mfsinapi/link-account/delete-link`,
  addMoneyToMfsUrl: gateway`mfsinapi/add-money`,
  executeMfsMoneyUrl: gateway`mfsinapi/add-money/execute`,
  transferMoneyMfsUrl: gateway`mfsinapi/transfer-money`,
  addBankUrl: openGateway`bankinapi/link-account/create-link`,
  linkVerifyUrl: gateway`bankinapi/link-account/verify-link`,
  deleteBankUrl: openGateway`bankinapi/link-account/delete-link`,
  addMoneyFromBankUrl: gateway`bankinapi/add-money`,
  executeBankMoneyUrl: gateway`bankinapi/add-money/execute`,
  cardListUrl: gateway`cardpi/card-details/card-list`,
  createCardUrl: gateway`cardpi/card-details/create-card`,
  updateCardUrl: gateway`cardpi/card-details/update-card`,
  deleteCardUrl: gateway`cardpi/card-details/delete-card`,

  // The marketplace
  zelvoPayBanners: marketplace`/v1/zelvoPay-banners`,
  validateServicePaymentWithZelvoPay: marketplace`/v2/orders/payments/zelvo-pay`,
};
