/*
 * All tabs of a browser share one session: whoever signs out in one of them ends what is being written in the others.
 * Here they tell each other what would be lost, as sentences, and in which of them a clinician has company.
 */

type Message = "question" | "meeting" | string[];

/** A tab that a phone has put to sleep answers nobody. */
const PATIENCE = 300;

let tabs: BroadcastChannel | undefined;

function channel(): BroadcastChannel | undefined {
  try {
    tabs ??= new BroadcastChannel("vornalix_unsaved_work");
  } catch {
    // With all cookies blocked some browsers refuse it: each tab is on its own then.
  }
  return tabs;
}

/** For whenever another tab asks. */
export function answerOtherTabs(lossesHere: () => string[]): void {
  const others = channel();
  if (!others) return;
  others.onmessage = ({ data }: MessageEvent<Message>) => {
    if (data === "question") others.postMessage(lossesHere() satisfies Message);
  };
}

export async function lossesInOtherTabs(): Promise<string[]> {
  const losses: string[] = [];
  const hear = ({ data }: MessageEvent<Message>): void => {
    if (Array.isArray(data)) losses.push(...data);
  };
  channel()?.addEventListener("message", hear);
  channel()?.postMessage("question" satisfies Message);
  await new Promise((resolve) => setTimeout(resolve, PATIENCE));
  channel()?.removeEventListener("message", hear);
  return losses;
}

/** Somebody is there in a clinician's video room: who is in a room of another tab is not to hear them. */
export function tellOfMeeting(): void {
  channel()?.postMessage("meeting" satisfies Message);
}

/** In another tab. What comes back ends it. */
export function watchMeetings(onMeeting: () => void): () => void {
  const hear = ({ data }: MessageEvent<Message>): void => {
    if (data === "meeting") onMeeting();
  };
  channel()?.addEventListener("message", hear);
  return () => channel()?.removeEventListener("message", hear);
}
