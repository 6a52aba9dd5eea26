/*
 * Joins rooms with a mocked connect and plays the provider's part by hand. One test follows a
 * published track being turned off and on; the other sends the ends of a room through the listener
 * that joining has registered.
 */
import { connect, type LocalVideoTrack, type Room } from "twilio-video";
import { expect, test, vi } from "vitest";
import { createLocalTracks } from "./LocalTrack";
import { joinProviderRoom } from "./providerVideoRoom";

// Only connect is replaced; the track classes stay real, as their events are what is tested.
vi.mock("twilio-video", async (load) => ({ ...(await load<object>()), connect: vi.fn() }));

test("the provider, who sends a copy of each track, hears that it was turned off and on", async () => {
  const sent: LocalVideoTrack[] = [];
  const localParticipant = { publishTrack: async (track: LocalVideoTrack) => sent.push(track) };
  vi.mocked(connect).mockResolvedValue({ participants: new Map(), localParticipant, on() {} } as unknown as Room);
  const events = { onArrived() {}, onTrack() {}, onTrackEnded() {}, onTurned() {}, onEnded() {} };
  const room = await joinProviderRoom("token", events);
  const [camera] = await createLocalTracks({ video: true });
  if (!camera) throw new Error("There is no camera");
  room.publish(camera);
  // A track that is already published is skipped, so one copy is sent.
  room.publish(camera);
  expect(sent).toHaveLength(1);

  const heard: string[] = [];
  // Listens on the provider's copy while the application's own track is turned, which shows that
  // the change is passed on.
  for (const event of ["disabled", "enabled"]) sent[0]?.on(event, () => heard.push(event));
  camera.disable();
  expect([heard, camera.media.enabled]).toEqual([["disabled"], false]);
  camera.enable();
  expect([heard, camera.media.enabled]).toEqual([["disabled", "enabled"], true]);
  camera.stop();
});

test("a room that the same person has joined in another place is told from one that was lost", async () => {
  const listeners = new Map<string, (room: object, error?: object) => void>();
  // Registering a listener stores it in the map under its event's name, from where the test calls
  // it.
  const provider = { participants: new Map(), on: listeners.set.bind(listeners) };
  vi.mocked(connect).mockResolvedValue(provider as unknown as Room);
  const onEnded = vi.fn();
  await joinProviderRoom("token", { onArrived() {}, onTrack() {}, onTrackEnded() {}, onTurned() {}, onEnded });
  // Only the first code means "replaced"; another error and an end without one both give
  // undefined.
  for (const error of [{ code: 53205 }, { code: 53001 }, undefined]) listeners.get("disconnected")?.(provider, error);
  expect(onEnded.mock.calls).toEqual([["replaced"], [undefined], [undefined]]);
});
