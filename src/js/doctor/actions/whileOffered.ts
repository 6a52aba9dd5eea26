import { isToldByThePage, reportFailure } from "../../common/actions/attempt";
import { isRefused } from "../../common/actions/unsavedTexts";
import type { ConsultationAvailability } from "../../common/records/cases/ConsultationAvailability";
import type { ConsultationOption } from "../../common/records/cases/ConsultationOption";
import type { NewCall } from "../../common/records/cases/NewCall";
import { failureOf, http } from "../../common/utils/server/http";
import { mustSucceed, Refusal } from "../../common/utils/server/mustSucceed";
import type { Message } from "../../common/utils/texts/markup";
import { openOptions } from "./offeredOptions";

export const NOTHING_OPEN = "The specialist service is not accepting any new requests. Please try again later.";
export const WRITE_INSTEAD = "No specialists are currently on call. Would you like to create a dEvedude case instead?";
const NO_WRITING = "The specialist service no longer accepts dEvedude cases. It can only be contacted in other ways.";

/** A draft may have been begun as a Live Chat. */
export const WRITTEN: ConsultationOption[] = ["text", "textBooking"];

/** Nobody should wait longer to hear whether they may call. */
const PATIENCE = 5000;

type Chosen = Pick<NewCall, "id" | "specialityId" | "pathwayId" | "triageHubId" | "signpostOutcomeId">;

/** Nothing was sent, because the service has closed since the page asked. */
export class NoLongerOffered extends Refusal {
  constructor(readonly offer: ConsultationAvailability) {
    super({});
  }
}

/**
 * Makes a request that needs one of these ways of contact, unless the service has closed them all since they were offered.
 * Whether it has is asked once more after a refusal, which may have come of that.
 */
export async function whileOffered<Answer>(
  options: ConsultationOption[],
  chosen: Chosen,
  request: () => Promise<Answer>,
): Promise<Answer> {
  await demandOffer(options, chosen);
  try {
    return mustSucceed(await request());
  } catch (error) {
    if (isRefused(error)) await demandOffer(options, chosen);
    throw error;
  }
}

/** For a request whose refusal means something else. */
export async function demandOffer(options: ConsultationOption[], chosen: Chosen): Promise<void> {
  const offer = await presentOffer(chosen);
  if (offer && !takesAnyOf(options, offer)) throw new NoLongerOffered(offer);
}

function takesAnyOf(options: ConsultationOption[], offer: ConsultationAvailability): boolean {
  return options.some((option) => openOptions(offer)[option]);
}

/** Nothing, if it can't be had in time: somebody may well be there, and the server has the last word. */
export async function presentOffer(chosen: Chosen): Promise<ConsultationAvailability | undefined> {
  const { id, specialityId, pathwayId, triageHubId, signpostOutcomeId } = chosen;
  if (!specialityId) return undefined;
  const fields = { id, specialityId, pathwayId, triageHubId, signpostOutcomeId };
  const look = http
    .post<ConsultationAvailability>("/consultation/availability", fields, { tellsRefusal: true })
    .catch((error: unknown) => {
      // Without a session the request itself would fail, too, and the page would ask a second time.
      if (failureOf(error).status === 401) throw error;
      reportFailure(error);
    });
  const patience = new Promise<void>((resolve) => setTimeout(resolve, PATIENCE));
  return (await Promise.race([look, patience])) || undefined;
}

/** For a request that tells its refusal itself: the server's own reason, where it gives one. */
export function refusalText(error: unknown, otherwise: string): string | undefined {
  const { status, answer } = failureOf(error);
  if (status !== 403 && isToldByThePage(error)) return undefined;
  const { message } = ((error instanceof Refusal ? error.answer : answer) ?? {}) as { message?: unknown };
  return isRefused(error) && typeof message === "string" && message ? message : otherwise;
}

/** For `catch`: it is not a failure, and whoever asked goes on with it. */
export function ifNoLongerOffered(error: unknown): NoLongerOffered {
  if (error instanceof NoLongerOffered) return error;
  throw error;
}

export const isAnythingOpen = (offer: ConsultationAvailability): boolean =>
  Object.values(openOptions(offer)).includes(true);

/** Nothing, as long as the service takes what is written. */
export async function closedToWriting(chosen: Chosen): Promise<Message | undefined> {
  const offer = await presentOffer(chosen);
  return offer && !takesAnyOf(WRITTEN, offer) ? closedText(offer) : undefined;
}

/** What the writer of a case reads that the service takes no longer. */
export async function closedText(offer: ConsultationAvailability): Promise<Message> {
  if (offer.enableSignposting && offer.signposting) {
    const { cleanHtml } = await import("../../common/utils/texts/cleanHtml");
    return cleanHtml(offer.signposting);
  }
  return isAnythingOpen(offer) ? NO_WRITING : NOTHING_OPEN;
}
