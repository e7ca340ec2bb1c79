import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react";
import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import userPlaceholder from "../assets/images/profile_placeholder.svg";
import servicePlaceholder from "../assets/images/service_place_holder.svg";
import { CacheClearUtils, type customCacheManager } from "../utils/cache_clear_utils.ts";

/** Pixels, or any CSS length. */
type Length = number | string;

interface NetworkImageOptions {
  /** A person's picture. */
  isUser?: boolean;
  /** The drawing in place of a picture that isn't there. */
  placeholder?: string;
  /** Keeps the picture on the device. */
  cacheManager?: typeof customCacheManager;
}

interface WithShimmer {
  height?: Length;
  width?: Length;
  onTap?: () => void;
  onFailed?: () => void;
  /** What the picture shows, or what a tap on it does. */
  label?: string;
}

/** Pictures from the network, with what stands in for them. */
export class ImageViewerUtil {
  /** Shimmers for as long as there is no picture, also after a failure. */
  static networkImageWithShimmer(radius: number, address: string, options: WithShimmer = {}): ReactNode {
    const { height, width, onTap, onFailed, label } = options;
    const picture = (
      <NetworkPicture
        key={address}
        address={address}
        width={width}
        height={height}
        radius={radius}
        onFailed={onFailed}
        label={onTap ? undefined : label}
        placeholder={servicePlaceholder}
        failed={<Shimmer picture={servicePlaceholder} />}
      />
    );
    if (!onTap) return picture;
    return (
      <BaseInkWell radius={radius} onTap={onTap} label={label}>
        {picture}
      </BaseInkWell>
    );
  }

  static showNetworkImage(
    address: string | null | undefined,
    width: Length,
    height: Length,
    { isUser = false, placeholder = isUser ? userPlaceholder : servicePlaceholder, cacheManager }: NetworkImageOptions = {},
  ): ReactNode {
    const valid = CacheClearUtils.isValidUrl(address);
    const failed = <img src={placeholder} alt="" className="size-full object-fill" />;
    const props = { width, height, placeholder, failed };
    if (valid && cacheManager) return <KeptPicture key={valid} address={valid} cacheManager={cacheManager} {...props} />;
    return <NetworkPicture key={valid} address={valid} {...props} />;
  }
}

interface KeptPictureProps extends NetworkPictureProps {
  cacheManager: typeof customCacheManager;
}

function KeptPicture({ address, cacheManager, ...props }: KeptPictureProps) {
  const [kept, setKept] = useState<string>();
  useEffect(() => {
    let made: string | undefined;
    let gone = false;
    const find = async () => {
      // A host that lets nobody read its pictures can still show them.
      made = await cacheManager.getPicture(address).catch(() => address);
      if (gone) URL.revokeObjectURL(made);
      else setKept(made);
    };
    void find();
    return () => {
      gone = true;
      if (made) URL.revokeObjectURL(made);
    };
  }, [address, cacheManager]);
  if (kept) return <NetworkPicture address={kept} {...props} />;
  return <Shimmer picture={props.placeholder} style={{ width: props.width, height: props.height }} />;
}

interface NetworkPictureProps {
  address: string;
  width?: Length;
  height?: Length;
  radius?: number;
  label?: string;
  /** Shimmers until the picture is there. */
  placeholder: string;
  failed: ReactNode;
  onFailed?: () => void;
}

function NetworkPicture(props: NetworkPictureProps) {
  const { address, width = "100%", height = "100%", radius, label, placeholder, failed, onFailed } = props;
  const [state, setState] = useState<"loading" | "loaded" | "failed">(address ? "loading" : "failed");
  const picture = useRef<HTMLImageElement>(null);
  // A picture still in memory is there at once, without a flash of the placeholder.
  useLayoutEffect(() => {
    if (picture.current?.complete && picture.current.naturalWidth) setState("loaded");
  }, []);
  return (
    <span className="relative block shrink-0 overflow-hidden" style={{ width, height, borderRadius: radius }}>
      {state === "loading" && <Shimmer picture={placeholder} />}
      {state === "failed" ? (
        failed
      ) : (
        <img
          ref={picture}
          src={address}
          alt={label ?? ""}
          decoding="async"
          className={`absolute inset-0 size-full object-cover ${state === "loading" ? "opacity-0" : ""}`}
          onLoad={() => setState("loaded")}
          onError={() => {
            setState("failed");
            onFailed?.();
          }}
        />
      )}
    </span>
  );
}
