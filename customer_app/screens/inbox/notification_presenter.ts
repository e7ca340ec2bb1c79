/*
 * Loads the notifications and unwraps the reply: a success without a list becomes an empty array,
 * while a failure is passed on unchanged.
 */
import type { Notifications } from "../../models/notification_response.ts";
import { InboxRepository } from "../../repository/inbox_repository.ts";
import { type Reply, success } from "../../repository/reply.ts";

export class NotificationPresenter {
  private readonly repository = new InboxRepository();

  async getNotifications(): Promise<Reply<Notifications[]>> {
    const reply = await this.repository.getNotifications();
    return reply.ok ? success(reply.data.notifications ?? []) : reply;
  }
}
