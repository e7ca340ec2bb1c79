import { any, bool, type Codec, int, list, looseText, maybe, type Model, model, text } from "toolkit/model.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope } from "../../utils/networking/api_result.ts";
import type { Address } from "../../utils/networking/services.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

/** Something that the wallet can do, as the service offers it. */
export const FeatureModel = model({
  id: maybe(text),
  nameEn: maybe(text),
  /** Decides which screen opens: "SEND_MONEY", "ADD_MONEY" … */
  keyword: maybe(text),
  customerPosition: maybe(int),
  customerWalletLogo: maybe(text),
  isCustomerFeatured: maybe(bool),
});
export type FeatureModel = Model<typeof FeatureModel>;

/** A kind of gateway: banks, cards, mobile wallets. */
export const ZelvoPayAllFeatureSourceListResModelData = model({
  id: maybe(text),
  nameEn: maybe(text),
  nameBn: maybe(text),
  keyword: maybe(text),
  icon: maybe(text),
  isPassThrough: maybe(bool),
});
export type ZelvoPayAllFeatureSourceListResModelData = Model<typeof ZelvoPayAllFeatureSourceListResModelData>;

/** One field of the form that a biller asks for. */
export const InputFields = model({
  id: maybe(text),
  fieldId: maybe(text),
  fieldLabel: maybe(text),
  fieldName: maybe(text),
  fieldType: maybe(text),
  placeholder: maybe(text),
  isRequired: maybe(bool),
  isReadOnly: maybe(bool),
  minLength: maybe(int),
  maxLength: maybe(int),
  position: maybe(int),
});
export type InputFields = Model<typeof InputFields>;

/** A bank, a card's brand, a mobile wallet or a biller. */
export const FeatureGateway = model({
  id: maybe(int),
  nameEn: maybe(text),
  keyword: maybe(text),
  icon: maybe(text),
  integrationWalletMsisdn: maybe(looseText),
  description: any,
  billerId: maybe(looseText),
  instantTransferActive: maybe(bool),
  regularTransferActive: maybe(bool),
  inputFields: maybe(list(InputFields)),
});
export type FeatureGateway = Model<typeof FeatureGateway>;

/** A gateway as one of the features uses it. */
export const SourceGateWay = model({
  id: maybe(text),
  sourceId: maybe(text),
  featureId: maybe(text),
  /** By which linked accounts are asked for. */
  featureGatewayId: maybe(looseText),
  linkedAccountEnabled: maybe(bool),
  position: maybe(int),
  featureGateway: maybe(FeatureGateway),
});
export type SourceGateWay = Model<typeof SourceGateWay>;

const active = { isCustomerActive: true, status: "active" };

/** What the wallet offers. Nothing instead of a list means that it can't be loaded. */
export class FeatureManagerRepository {
  static getFeatures = () => load(ZPayUrlUtils.getAllFeature, FeatureModel, active);

  /** The gateways of all features. */
  static getSourceGateWay = () => load(ZPayUrlUtils.sourceGateWay, SourceGateWay);

  /** Every gateway there is, for its sign. */
  static getZelvoPayAllFeatureGatewayList = () => load(ZPayUrlUtils.getZelvoPayAllFeatureGatewayListUrl, FeatureGateway);

  /** The billers that can be paid now. */
  static getFeaturesStatus = () => load(ZPayUrlUtils.getFeaturesStatusUrl, SourceGateWay);

  static getZelvoPayAllFeatureSourceList = (featureId: string) =>
    load(ZPayUrlUtils.getFeatureSources, ZelvoPayAllFeatureSourceListResModelData, { ...active, featureId });

  static getZelvoPayAllFeatureSourceGatewayList = (sourceId: string) =>
    load(ZPayUrlUtils.sourceGateWay, SourceGateWay, { ...active, sourceId });
}

async function load<T>(address: Address, of: Codec<T>, query?: Record<string, unknown>): Promise<T[] | undefined> {
  const reply = await ZPayApiClient.get(address, envelope("data", list(of)), { query });
  return reply.ok ? reply.data.data : undefined;
}
