/*
 * Connects two real VideoPeers within one page and checks what each shows of the other. Signals go
 * from one end's send to the other's receive, and arriving tracks are attached to a screen for
 * each end. The test then publishes, turns, withdraws and closes, and reads the result from the
 * width of the pictures.
 */
import { expect, test } from "vitest";
import { createLocalTracks } from "./LocalTrack";
import { VideoPeer } from "./VideoPeer";

/** Two ends of a line, and what each of them shows. */
function openLine() {
  const offers: unknown[] = [];
  const turned: [kind: string, isEnabled: boolean][] = [];
  const screens = [document.createElement("div"), document.createElement("div")];
  const ends: VideoPeer[] = screens.map((screen, own) => {
    const send = (signal: { description?: RTCSessionDescriptionInit | null }): void => {
      if (signal.description?.type === "offer") offers.push(signal);
      const text = JSON.stringify(signal);
      // Delivered later and as a copy, as over a network. "ends" isn't assigned until both peers
      // are built, so a signal sent from a constructor couldn't be delivered at once.
      setTimeout(() => ends[1 - own]?.receive(JSON.parse(text)));
    };
    return new VideoPeer(own === 1, send, {
      onArrived() {},
      onTrack(track) {
        screen.append(track.attach());
        // A track may arrive already turned off; this notes it in the same list as later changes.
        if (!track.isEnabled) turned.push([track.kind, false]);
      },
      onTrackEnded() {},
      onTurned: (kind, isEnabled) => turned.push([kind, isEnabled]),
      onEnded() {},
    });
  });
  const [host, guest] = ends as [VideoPeer, VideoPeer];
  // The first number is what the host sees, the second what the guest sees; 0 means no picture.
  const pictures = () => screens.map((screen) => screen.querySelector("video")?.videoWidth ?? 0);
  return { host, guest, pictures, offers, turned };
}

test("two who show themselves at the same moment see each other, and what becomes of the pictures", async () => {
  const { host, guest, pictures, offers, turned } = openLine();
  const [own, others] = await Promise.all([1, 2].map(() => createLocalTracks({ audio: true, video: true })));
  const camera = own?.find(({ kind }) => kind === "video");
  if (!camera || !others) throw new Error("There is no camera");
  // The camera is published twice on purpose: this must not lead to another offer.
  for (const track of [...(own ?? []), camera]) host.publish(track);
  for (const track of others) guest.publish(track);
  await expect.poll(pictures).toEqual([640, 640]);
  // After two at once some calls would stay dark for good.
  expect(offers).toHaveLength(1);

  // Turned off and on without a pause, and yet both changes must arrive, in this order.
  camera.disable();
  camera.enable();
  await expect
    .poll(() => turned)
    .toEqual([
      ["video", false],
      ["video", true],
    ]);

  host.unpublish(camera);
  await expect.poll(pictures).toEqual([640, 0]);
  const [smaller] = await createLocalTracks({ video: { width: 320 } });
  // Turned off before it is published, so the other end has to learn it with the track. It is
  // black but still 320 wide.
  smaller?.disable();
  if (smaller) host.publish(smaller);
  await expect.poll(pictures).toEqual([640, 320]);
  expect(turned.at(-1)).toEqual(["video", false]);

  host.close();
  guest.close();
  // Read without waiting: the pictures must be gone as soon as close returns.
  expect(pictures()).toEqual([0, 0]);
  for (const track of [...(own ?? []), ...others, smaller]) track?.stop();
});
