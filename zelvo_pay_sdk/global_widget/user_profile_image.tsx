import { useState } from "react";

interface UserProfileImageProps {
  /** An address. Without one, and when it can't be loaded, a silhouette stands there. */
  picture?: string;
  size?: number;
}

export function UserProfileImage({ picture, size = 40 }: UserProfileImageProps) {
  const [failed, setFailed] = useState("");
  if (picture && picture !== failed) {
    return (
      <img
        src={picture}
        alt=""
        className="shrink-0 rounded-full object-cover"
        style={{ width: size, height: size }}
        onError={() => setFailed(picture)}
      />
    );
  }
  return (
    <svg width={size} height={size} viewBox="0 0 40 40" className="shrink-0 rounded-full bg-primary/10 text-primary/60" aria-hidden="true">
      <circle cx="20" cy="15.5" r="6.5" fill="currentColor" />
      <path d="M6.5 38c.8-8.6 6-13 13.5-13s12.7 4.4 13.5 13z" fill="currentColor" />
    </svg>
  );
}
