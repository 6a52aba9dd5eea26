/*
 * Joins a room by listening to the server's event stream and posting signals back to the same
 * address. On "joined" it meets those already there as the newcomer, whose peers make the offers;
 * on "arrived" it meets the other as the one who waits for an offer. Each `VideoPeer` sends
 * through `send`, and incoming signals go to the peer of their sender. `published` keeps the
 * user's tracks, so that later peers get them too.
 */
import type { LocalTrack } from "./LocalTrack";
import { VideoPeer } from "./VideoPeer";
import type { JoinRoom, VideoRoom } from "./video";

/** The local back-end only brings browsers together: picture and sound go between them. */
export function joinLocalRoom(serverAddress: string): JoinRoom {
  const address = `${serverAddress}/demo/room`;
  return (token, events) =>
    new Promise((resolve, reject) => {
      const line = new EventSource(`${address}?${new URLSearchParams({ token })}`);
      const peers = new Map<string, VideoPeer>();
      const published = new Set<LocalTrack>();
      // Unset until "joined" comes. `end` goes by it: before, the promise is rejected; afterwards,
      // the caller hears of the end through `onEnded`.
      let me: string | undefined;

      // Sent side by side, they could arrive in another order.
      let sent: Promise<unknown> = Promise.resolve();
      function send(to: string, signal: unknown): void {
        const body = new URLSearchParams({ token, from: me ?? "", to, data: JSON.stringify(signal) });
        // The `catch` stands inside the chain, so one failed request doesn't hold up the signals
        // after it.
        sent = sent
          .then(() => fetch(address, { method: "POST", body }))
          .catch(() => console.error("A signal was lost"));
      }
      function meet(id: string, isNewcomer: boolean): void {
        const peer = new VideoPeer(isNewcomer, (signal) => send(id, signal), events);
        peers.set(id, peer);
        for (const track of published) peer.publish(track);
      }
      // Leaving does just this, without `onEnded`. Closing a peer still reports `onTrackEnded` for
      // what was received from it.
      function close(): void {
        line.close();
        for (const peer of peers.values()) peer.close();
        peers.clear();
      }
      function end(reason?: "replaced"): void {
        close();
        if (me) events.onEnded(reason);
        else reject(new Error("The video room can't be joined"));
      }
      const room: VideoRoom = {
        publish(track) {
          published.add(track);
          for (const peer of peers.values()) peer.publish(track);
        },
        unpublish(track) {
          published.delete(track);
          for (const peer of peers.values()) peer.unpublish(track);
        },
        leave: close,
      };

      const listen = <Data>(event: string, take: (data: Data) => void): void =>
        line.addEventListener(event, (message: MessageEvent<string>) => take(JSON.parse(message.data) as Data));
      listen<{ me: string; others: string[] }>("joined", (joined) => {
        me = joined.me;
        for (const id of joined.others) meet(id, true);
        resolve(room);
        // Whoever joins has the room first.
        setTimeout(() => {
          for (const _ of joined.others) events.onArrived();
        });
      });
      listen<{ id: string }>("arrived", ({ id }) => {
        // No offer from this side: the newcomer makes it, and two at once would collide.
        meet(id, false);
        events.onArrived();
      });
      listen<{ id: string }>("left", ({ id }) => {
        peers.get(id)?.close();
        peers.delete(id);
      });
      // A signal from somebody who has no peer here, such as one who has left, is dropped.
      listen<{ from: string; data: object }>("signal", ({ from, data }) => peers.get(from)?.receive(data));
      listen("replaced", () => end("replaced"));
      line.addEventListener("ended", () => end());
      // Left open, it would join again as somebody else.
      line.addEventListener("error", () => end());
    });
}
