import { useEffect, useEffectEvent, useRef, useState } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { IS_THIS_TRIAGEHUB_DEMO } from "../../../../common/demo-triagehub";
import type { NewCall, ServiceChoice } from "../../../../common/records/cases/NewCall";
import type { PromptAnswer } from "../../../../common/records/dialogs";
import type { ReferralForm } from "../../../../common/records/forms/ReferralForm";
import type { PathwayOffer, ServiceOffer, TriageHubOffer } from "../../../../common/records/services/ServiceOffer";
import { isSameId } from "../../../../common/reducers/caseRows";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { type Persistent, persist, plain } from "../../../../common/utils/store/persistent";
import type { OfferNode } from "../../../utils/serviceOffer";

/** As far as the referrer has come. */
export type Choice = { service: ServiceOffer; pathway?: PathwayOffer; triageHub?: TriageHubOffer };

export type PathwayChoice = Choice & { pathway: PathwayOffer };

type Forms = Pick<ServiceChoice, "inputForm" | "prescreenForm">;

type FormRequest = Pick<ServiceChoice, "specialityId" | "pathwayId" | "triageHubId"> & {
  /** Gets null when there are no forms to be had. */
  callback: (forms: Forms | null) => void;
};

export type ChoiceCallbacks = {
  onFetchSpecialityForm: (request: FormRequest) => void;
  onSpecialitySelected: (selection: ServiceChoice) => void;
  onSelectedSpecialityStraightForMail: (selection: ServiceChoice) => void;
  onShowTriagehubMap: (pathway: Persistent<PathwayOffer>) => void;
};

/** What the referrer says on the way to a pathway, or to a service without any. */
type Answers = { form?: ReferralForm | null; reason?: string };

/** A form to fill in before the choice counts; null is the way back. */
export type Prescreen = { choice: Choice; form: ReferralForm; onAnswer: (filled: ReferralForm | null) => void };

type ServiceChoiceOptions = ChoiceCallbacks & { newCall: Persistent<NewCall>; dispatch: Dispatch };

/** Until what was asked before has left the screen. */
const MAP_DELAY = 500;

/** The ways to a choice: over the cards, the search, a pathway's list of triage hubs, its map or its navigator. */
export function useServiceChoice({ newCall, dispatch, ...callbacks }: ServiceChoiceOptions) {
  const [hubList, setHubList] = useState<PathwayChoice | null>(null);
  const [hubMap, setHubMap] = useState<PathwayChoice | null>(null);
  const [prescreen, setPrescreen] = useState<Prescreen | null>(null);
  // Kept while the step is shown: a choice may fail, or lead on to a list. Another pathway's choice gets none of them.
  const [answers] = useState(() => new WeakMap<OfferNode, Answers>());
  const answered = useAnswers();

  const answersTo = ({ service, pathway }: Choice): Answers => answers.get(pathway ?? service) ?? {};
  const keep = (choice: Choice, more: Answers): void => {
    answers.set(choice.pathway ?? choice.service, { ...answersTo(choice), ...more });
  };
  const asFilledIn = (choice: Choice, form: ReferralForm): ReferralForm => {
    const { form: filled } = answersTo(choice);
    return filled && fieldIds(filled) === fieldIds(form) ? filled : form;
  };

  const fetchForms = (choice: Choice): Promise<Forms | null> =>
    answered((callback) => callbacks.onFetchSpecialityForm({ ...idsOf(choice), callback }));

  /** Whether the referrer goes on. */
  async function fillIn(choice: Choice, fetched: ReferralForm): Promise<boolean> {
    const form = asFilledIn(choice, fetched);
    const filled = await answered<ReferralForm | null>((onAnswer) => setPrescreen({ choice, form, onAnswer }));
    setPrescreen(null);
    keep(choice, { form: filled });
    return filled !== null;
  }

  async function giveReason(choice: Choice, question: string | null | undefined): Promise<boolean> {
    const prompt = {
      message: question || "Note to receiving hospital service",
      input: answersTo(choice).reason,
      required: true,
      patient: newCall.get("patient") ?? undefined,
      cancelLabel: "Back",
      okLabel: "Next",
    };
    const reason = await answered<PromptAnswer>((callback) =>
      dispatch(UIActions.Actions.ShowPrompt({ ...prompt, callback })),
    );
    if (reason) keep(choice, { reason: String(reason) });
    return Boolean(reason);
  }

  async function answerFirst(choice: Choice, { prescreenForm }: Forms): Promise<boolean> {
    if (prescreenForm) return fillIn(choice, prescreenForm);
    const { promptForSelectionReason, promptForSelectionReasonText } = choice.pathway ?? {};
    return !promptForSelectionReason || giveReason(choice, promptForSelectionReasonText);
  }

  /** Names everything, so that nothing of a former choice stays. */
  function selectionOf(choice: Choice, { inputForm, prescreenForm }: Forms, selectFrom?: string): ServiceChoice {
    return {
      ...idsOf(choice),
      specialityName: choice.service.name,
      pathwayName: choice.pathway?.name ?? null,
      triageHubName: choice.triageHub?.name ?? null,
      selectFrom,
      inputForm: inputForm ?? null,
      prescreenForm: prescreenForm ? asFilledIn(choice, prescreenForm) : null,
      pathwaySelectionReason: answersTo(choice).reason ?? null,
    };
  }

  async function offerHubs({ service, pathway }: PathwayChoice): Promise<void> {
    if (!pathway.map) {
      setHubList({ service, pathway });
      return;
    }
    await answered<void>((onTime) => setTimeout(onTime, MAP_DELAY));
    setHubMap({ service, pathway });
    callbacks.onShowTriagehubMap(persist(pathway));
  }

  // Whoever comes back from the next step finds what they chose from; nothing is chosen for them.
  const offerHubsAgain = useEffectEvent(() => {
    const former = formerPathway(newCall);
    if (former && offersHubs(former.pathway)) offerHubs(former);
  });
  useEffect(() => offerHubsAgain(), []);

  return {
    hubList,
    hubMap,
    prescreen,
    offerHubs,
    closeHubList: () => setHubList(null),

    async chooseOnCard(choice: Choice): Promise<void> {
      const forms = await fetchForms(choice);
      if (!forms || !(await answerFirst(choice, forms))) return;
      callbacks.onSpecialitySelected(selectionOf(choice, forms, choice.triageHub && "collapse"));
    },

    async chooseFound({ service, pathway }: Choice): Promise<void> {
      const hubs = pathway?.triageHubs ?? [];
      const offered = pathway && offersHubs(pathway) ? { service, pathway } : null;
      const choice = offered ?? { service, pathway, triageHub: hubs[0] };
      const forms = await fetchForms(choice);
      if (!forms || (hubs.length < 2 && !(await answerFirst(choice, forms)))) return;
      if (offered) await offerHubs(offered);
      else callbacks.onSpecialitySelected(selectionOf(choice, forms));
    },

    async chooseOnHubList(choice: PathwayChoice & { triageHub: TriageHubOffer }): Promise<void> {
      const { service, pathway, triageHub } = choice;
      if (IS_THIS_TRIAGEHUB_DEMO(triageHub.name)) {
        const inputForm = triageHub.inputForm ?? pathway.inputForm ?? service.inputForm;
        const prescreenForm = answersTo(choice).form;
        callbacks.onSelectedSpecialityStraightForMail(selectionOf(choice, { inputForm, prescreenForm }));
        return;
      }
      const forms = await fetchForms(choice);
      if (!forms) return;
      setHubList(null);
      if (forms.prescreenForm && !(await fillIn(choice, forms.prescreenForm))) return;
      callbacks.onSpecialitySelected(selectionOf(choice, forms, "search"));
    },

    /** The questions of the navigator, or those on the map, stand for the form's and the reason. */
    async chooseAdvised(choice: Choice): Promise<void> {
      const forms = await fetchForms(choice);
      if (forms) callbacks.onSpecialitySelected(selectionOf(choice, forms));
    },
  };
}

/** Waits for an answer that a callback gets. One that comes when the step has gone is never heard of. */
function useAnswers(): <Answer>(ask: (callback: (answer: Answer) => void) => void) => Promise<Answer> {
  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return (ask) =>
    new Promise((resolve) => {
      ask((answer) => isShown.current && resolve(answer));
    });
}

const idsOf = ({ service, pathway, triageHub }: Choice) => ({
  specialityId: service.id,
  pathwayId: pathway?.id ?? null,
  triageHubId: triageHub?.id ?? null,
});

const fieldIds = ({ fields }: ReferralForm): string => fields.map(({ id }) => id).join();

/** A single triage hub goes without saying, unless there is a map to find it on. */
const offersHubs = ({ triageHubs, map }: PathwayOffer): boolean => (triageHubs?.length ?? 0) > (map ? 0 : 1);

function formerPathway(newCall: Persistent<NewCall>): PathwayChoice | null {
  if (!newCall.get("pathwayId") || newCall.get("selectFrom") === "collapse") return null;
  const offer = newCall.get("specialities")?.find((one) => isSameId(one.get("id"), newCall.get("specialityId")));
  const service = plain<ServiceOffer>(offer);
  const pathway = service?.pathways?.find(({ id }) => isSameId(id, newCall.get("pathwayId")));
  return service && pathway ? { service, pathway } : null;
}
