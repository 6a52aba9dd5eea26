/*
 * Plays the far side of telephone calls for the tests by posting steps to the demo endpoint and
 * reading back the calls of one service.
 */
import { type APIRequestContext, expect } from "@playwright/test";

export type WaitingCall = { id: number; status: string; callback: boolean; service: string };

/** What the other end of the telephone does. */
export class FarEnd {
  constructor(
    private readonly request: APIRequestContext,
    /** Whose calls are meant. */
    private readonly service: string,
  ) {}

  async do(step: string, form: Record<string, string | number> = {}): Promise<void> {
    // The step's name is the assertion's message, so a refused step is named in the failure.
    await expect(await this.request.post("/demo/call", { form: { step, ...form } }), step).toBeOK();
  }

  async calls(): Promise<WaitingCall[]> {
    const calls = (await (await this.request.get("/demo/call")).json()) as WaitingCall[];
    return calls.filter(({ service }) => service === this.service);
  }

  async doWithCall(step: string, form: Record<string, string | number> = {}): Promise<void> {
    const [call] = await this.calls();
    // With no call waiting, id 0 is sent. An `id` in `form` comes last and wins.
    await this.do(step, { id: call?.id ?? 0, ...form });
  }
}
