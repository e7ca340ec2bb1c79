import type { ReactNode } from "react";
import { Card } from "./card.tsx";
import { CustomImageView } from "./custom_image_view.tsx";
import { Party } from "./party.tsx";
import { UserProfileImage } from "./user_profile_image.tsx";

interface TransferToOrAddFromWidgetProps {
  /** What this one is to the payment: "Receiver", "Payment source". */
  caption: string;
  title: string;
  /** A number, often masked. */
  subtitle?: string;
  /** A bank's or a shop's sign. A person has none. */
  image?: string;
  /** At the end of the line, such as the amount. */
  value?: ReactNode;
}

/** Who gets the money, or where it comes from. */
export function TransferToOrAddFromWidget({ caption, title, subtitle, image, value }: TransferToOrAddFromWidgetProps) {
  return (
    <Card title={caption}>
      <Party
        picture={image === undefined ? <UserProfileImage /> : <CustomImageView image={image} className="size-10 rounded-full bg-surface-strong p-1.5" />}
        name={title}
        // A typed number stands for the name, too.
        detail={subtitle !== title && subtitle}
      >
        {value && <p className="font-semibold">{value}</p>}
      </Party>
    </Card>
  );
}
