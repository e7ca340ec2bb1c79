/**
 * What was paid online, and so where its result leads: an order; a voucher bought from the credit's own page; or a
 * voucher from elsewhere, which leads nowhere in particular.
 */
export type ReturnTo = "toOrderPayment" | "toVoucherPurchase" | "";
