/*
 * Checks what is stored, what is told and whether the smartcard is asked for, for pairs of answers
 * from e-RS.
 */
import { expect, test } from "vitest";
import type { ErsReferenceData } from "../../../common/records/cases/ErsReferenceData";
import { MANAGER, startManager } from "../fixture";
import { ServiceActions } from ".";

const FOUND = { status: 200, concept: [{ code: "C1", display: "Cardiology" }] };
const REFUSED = { status: 422, error: { code: "E1", text: "No such code" } };

// A 401 or 403 leads to the card without an error text, and two of them still ask only once. In
// the last example the specialties are refused with a 422, which also asks for the card, while the
// clinic types are kept.
test.each<[specialties: ErsReferenceData, clinicTypes: ErsReferenceData, told: string, cardsAsked: number]>([
  [FOUND, FOUND, "", 0],
  [FOUND, REFUSED, "Error E1: No such code", 0],
  [FOUND, { status: 500 }, "There was an unexpected error retrieving e-RS reference data. (Error Code: 500)", 0],
  [FOUND, { status: 403 }, "", 1],
  [{ status: 401 }, { status: 401 }, "", 1],
  [REFUSED, FOUND, "", 1],
])("e-RS answers %o and %o", async (specialties, clinicTypes, told, cardsAsked) => {
  // Both kinds come from one address, so the code type picks the answer.
  const answers: Record<string, ErsReferenceData> = { SPECIALTY: specialties, "CLINIC-TYPE": clinicTypes };
  const { alert, dispatch, getState, requests } = startManager(
    {
      "get /api/ers/retrieveReferenceData": ({ codeType }: { codeType: string }) => answers[codeType],
      "post /api/ers/promptForSmartcardToken": "",
    },
    "",
    { ...MANAGER, ersSession: { businessFunction: "ANY" } },
  );
  dispatch(ServiceActions.Actions.RefreshErsReferenceData());
  // The action gives back no promise to wait for, so the end is read from the busy state.
  await expect.poll(() => getState().get("ui").get("busy")).toBe(false);
  const ers = getState().get("service").get("ers").toJS();
  expect(ers).toEqual({
    referenceData: specialties === FOUND ? FOUND : null,
    clinicTypesData: clinicTypes === FOUND ? FOUND : null,
  });
  expect(alert()).toContain(told);
  // The card is the only post here; the reference data is fetched with get.
  expect(requests.filter(([name]) => name.startsWith("post"))).toHaveLength(cardsAsked);
});
