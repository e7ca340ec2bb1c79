import { when } from "mobx";
import { toast } from "./messages.tsx";
import type { Navigator } from "./navigator.ts";
import { inSession } from "./session.ts";
import { MessageSheet } from "./ui/message_sheet.tsx";

declare module "./navigator.ts" {
  interface Routes {
    news: true;
  }
}

/** How something ended that the customer has begun and left. */
export interface News {
  message: string;
  /** The orders that it speaks of. */
  jobIds?: readonly number[];
  /** What the customer has to see to. Without it nothing is left to do, and the message comes and goes by itself. */
  toDo?: { title: string; button: string; go: () => void };
}

/** Tells all, wherever the customer is. Ends once they have heard it. */
export async function tellNews(navigator: Navigator, news: readonly News[]): Promise<void> {
  const done = news.filter(({ toDo }) => !toDo).map(({ message }) => message);
  if (done.length) toast.show([...new Set(done)].join(" "), { milliseconds: 5000 });
  const isFirst = (one: News, at: number) => !news.slice(0, at).some((earlier) => saysTheSame(earlier, one));
  for (const one of news.filter(isFirst)) if (one.toDo) await tellWhatIsLeft(navigator, inWords(one, news), one.toDo);
}

/**
 * Two payments of one order may have the same end. Of two orders each has its own, whatever the words. What is for none is the
 * same where it leads to the same place.
 */
const saysTheSame = (one: News, other: News) =>
  one.message === other.message &&
  one.toDo?.title === other.toDo?.title &&
  (one.jobIds || other.jobIds ? one.jobIds?.some((id) => other.jobIds?.includes(id)) : one.toDo?.go === other.toDo?.go);

/** An order is one, however it was paid. Of all else the customer wants to know how often it was so. */
function inWords(one: News, news: readonly News[]): string {
  const times = one.jobIds ? 1 : news.filter((other) => saysTheSame(one, other)).length;
  return times > 1 ? `${one.message} This has happened ${times === 2 ? "twice" : `${times} times`}.` : one.message;
}

async function tellWhatIsLeft(navigator: Navigator, message: string, { title, button, go }: NonNullable<News["toDo"]>): Promise<void> {
  const sheet = (
    <MessageSheet
      // A tap that was meant for what lay there before would end it unread.
      final
      title={title}
      message={message}
      buttonText={button}
      action={(close) => close(true)}
      bottomButtonText="Not now"
      onTapBottomButton={(close) => close()}
    />
  );
  for (;;) {
    // Not over a question or a loader: what they speak of comes first. Whoever signs in meanwhile has no part in it.
    await inSession(when(() => navigator.top !== undefined && navigator.top === navigator.topPage));
    const closed = await inSession(navigator.open("sheet", sheet, { name: "news" }).closed);
    // Only its reader closes it by itself. Whatever clears a page has taken it from them unread.
    if (closed.how === "popped" && !closed.isCleared) return closed.value ? go() : undefined;
  }
}
