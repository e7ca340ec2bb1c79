import { Page } from "toolkit/ui/page.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { LinkPicture } from "../../global_widget/pictures.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";

export const cantPay = "You can’t pay with this card yet. Please save it once more later.";

const texts = {
  mfs: ["You just added a new MFS account", "Enjoy hassle-free transactions with your MFS account"],
  card: ["You just added a new card", "Enjoy hassle-free transactions with your card"],
  "card that can't pay": ["You just added a new card", cantPay],
} as const;

export function LinkAccountResultView({ type }: { type: keyof typeof texts }) {
  const [title, text] = texts[type];
  return (
    <Page
      appBar={<NewAppbar title="Link Account" />}
      bottom={
        <div className="p-4">
          <PrimaryButton text="Go to home" onTap={returnToWalletHome} />
        </div>
      }
    >
      <Notice title={title} text={text} />
    </Page>
  );
}

export function NoAccLinkedView() {
  return <Notice title="You don’t have linked financial accounts" text="Add financial accounts to enjoy hassle free transactions" />;
}

function Notice({ title, text }: { title: string; text: string }) {
  return (
    <div className="flex h-full flex-col items-center justify-center px-8 text-center">
      <LinkPicture />
      <h2 className="mt-6 text-lg font-semibold text-balance">{title}</h2>
      <p className="mt-2 text-sm text-balance text-ink-muted">{text}</p>
    </div>
  );
}
