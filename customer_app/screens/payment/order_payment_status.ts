/** How far a payment got that was started on the payment screen. */
export const OrderPaymentStatus = {
  paymentInitiated: "OrderPaymentStatus.paymentInitiated",
  paymentSuccess: "OrderPaymentStatus.paymentSuccess",
  paymentFailed: "OrderPaymentStatus.paymentFailed",
  paymentCancelled: "OrderPaymentStatus.paymentCancelled",
} as const;
export type OrderPaymentStatus = (typeof OrderPaymentStatus)[keyof typeof OrderPaymentStatus];
