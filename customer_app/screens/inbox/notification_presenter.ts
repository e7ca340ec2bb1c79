import { InboxRepository } from "../../repository/inbox_repository.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { NotificationInterface } from "./notification_interface.ts";

export class NotificationPresenter {
  private readonly view: NotificationInterface;
  private readonly repository = new InboxRepository();

  constructor(view: NotificationInterface) {
    this.view = view;
  }

  async getNotifications(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestUser();
    await this.repository.getNotifications(
      (await SharedPreference.getValue("user_id")) ?? "",
      () => this.view.onNotificationError(),
      ({ notifications }) => this.view.onNotificationSuccess(notifications ?? []),
    );
  }
}
