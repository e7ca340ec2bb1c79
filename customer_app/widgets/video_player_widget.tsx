import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import placeholder from "../assets/images/service_place_holder.svg";

interface VideoPlayerWidgetProps {
  videoUrl: string;
  height: number | string;
  width: number | string;
  /** Shown until the video is there. */
  poster?: string;
  /** Plays again half a second after each end. */
  replay?: boolean;
  /** With the length in seconds. */
  onInitialized?: (duration: number) => void;
  /** With every report of progress in the sixth second. */
  onFiveSeconds?: (position: number) => void;
  /** A second and a half after the start, whatever became of the video. */
  onDelayElapsed?: () => void;
  /** At each end, and when the video can't be played. */
  onFinished?: () => void;
}

/** A video from the network that plays by itself for as long as it can be seen. */
export function VideoPlayerWidget(props: VideoPlayerWidgetProps) {
  const { videoUrl, height, width, poster, replay = false } = props;
  const player = useRef<HTMLVideoElement>(null);
  const isVisible = useRef(false);
  const replayTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [hasFrame, setHasFrame] = useState(false);

  const delayElapsed = useEffectEvent(() => props.onDelayElapsed?.());
  useEffect(() => {
    const timer = setTimeout(delayElapsed, 1500);
    return () => {
      clearTimeout(timer);
      clearTimeout(replayTimer.current);
    };
  }, []);

  useEffect(() => {
    const video = player.current!;
    const watch = new IntersectionObserver(([seen]) => {
      isVisible.current = seen!.intersectionRatio > 0;
      if (isVisible.current) void play(video);
      else video.pause();
    });
    watch.observe(video);
    return () => {
      watch.disconnect();
      // Lets go of the connection and the decoder.
      video.removeAttribute("src");
      video.load();
    };
  }, [videoUrl]);

  const onTimeUpdate = () => {
    const position = player.current!.currentTime;
    if (Math.floor(position) === 5) props.onFiveSeconds?.(position);
  };

  const onEnded = () => {
    props.onFinished?.();
    if (replay) replayTimer.current = setTimeout(() => isVisible.current && void play(player.current!), 500);
  };

  return (
    <div className="relative overflow-hidden bg-white" style={{ height, width }}>
      {!hasFrame && (poster ? <img src={poster} alt="" className="size-full object-cover" /> : <Shimmer picture={placeholder} />)}
      <video
        ref={player}
        src={videoUrl || undefined}
        className={`absolute inset-0 size-full object-cover [&:fullscreen]:object-contain ${hasFrame ? "" : "opacity-0"}`}
        controls
        playsInline
        onLoadedMetadata={() => props.onInitialized?.(player.current!.duration)}
        onLoadedData={() => setHasFrame(true)}
        onTimeUpdate={onTimeUpdate}
        onEnded={onEnded}
        onError={() => props.onFinished?.()}
      />
    </div>
  );
}

async function play(video: HTMLVideoElement): Promise<void> {
  try {
    await video.play();
  } catch (error) {
    // A browser plays no sound before the first tap.
    if (!(error instanceof DOMException) || error.name !== "NotAllowedError" || video.muted) return;
    video.muted = true;
    await video.play().catch(() => {});
  }
}
