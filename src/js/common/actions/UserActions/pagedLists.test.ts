/*
 * Takes two paged lists, correspondence and virtual consultations, through the same steps: a
 * filtered fetch, opening the list, then two pages asked for at once. The queue of answers is used
 * up in the order of the requests, and one of them is held back so that it arrives after a later
 * one.
 */
import { expect, test } from "vitest";
import { registerAbilities } from "../../utils/pages/abilities";
import { laterAnswer, startWith, stubPage } from "../fixture";
import { UserActions } from ".";

const { FetchCorrespondence, FetchVirtualConsultations, ShowCorrespondence, ShowVirtualConsultations } =
  UserActions.Actions;

/**
 * 30 items at 10 a page make three pages, with the offsets 0, 10 and 20.
 */
const page = (offset: number, filter: string | null) => ({ items: [], count: 30, max: 10, offset, filter });

test.each([
  [
    "correspondence",
    ShowCorrespondence,
    FetchCorrespondence,
    { address: "/consultation/correspondence", hash: "#/correspondence", view: "correspondence" },
  ],
  [
    "virtualConsultations",
    ShowVirtualConsultations,
    FetchVirtualConsultations,
    { address: "/patients/virtualConsultations", hash: "#/virtualconsultations", view: "virtualConsultation" },
  ],
] as const)(
  "%s opens unfiltered; paging keeps the search, and only the latest answer is shown",
  async (list, show, fetch, { address, hash, view }) => {
    const { location } = stubPage("/specialist");
    registerAbilities(["namedViews"]);
    const slow = laterAnswer<object>();
    const answers = [page(0, "943"), page(0, null), slow.answer, page(20, null)];
    const { dispatch, getState, requests } = startWith({ [`post ${address}`]: () => answers.shift() }, "specialist");
    await dispatch(fetch({ offset: 0, filter: "943" }));
    await dispatch(show());
    expect(location.hash).toBe(hash);
    expect(getState().get("ui").get("view")).toBe(view);

    // Not awaited: its answer is held back until the page at 20 has been shown.
    const overtaken = dispatch(fetch({ offset: 10 }));
    await dispatch(fetch({ offset: 20 }));
    slow.give(page(10, null));
    await overtaken;
    // Opening the list drops the filter "943". The two fetches after it name no filter and send
    // the list's current one, null.
    expect(requests.map(([, fields]) => fields)).toEqual([
      { offset: 0, max: 10, filter: "943" },
      { offset: 0, max: 10, filter: null },
      { offset: 10, max: 10, filter: null },
      { offset: 20, max: 10, filter: null },
    ]);
    expect(getState().getIn(["user", list, "offset"])).toBe(20);
  },
);
