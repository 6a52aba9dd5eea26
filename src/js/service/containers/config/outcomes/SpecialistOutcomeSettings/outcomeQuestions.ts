/*
 * Asks the user for one detail of an outcome at a time and turns the answer into the fields to
 * change. Nothing is saved here: the fields go back to the caller, which has to write them.
 */
import { prompted } from "../../../../../common/actions/prompted";
import { UIActions } from "../../../../../common/actions/UIActions";
import type { OutcomeDefinition } from "../../../../../common/records/cases/OutcomeDefinition";
import type { HandlerContext } from "../../../../../common/utils/store/buildActions";
import { toShownDate } from "../../../../../common/utils/times/dates";
import type { NodeProps } from "../../settings/NodeProps";
import type { Outcome } from "./useOutcomeChange";

type Context = Pick<HandlerContext, "dispatch">;

/** What the answer changes; nothing where there is none, or none that fits. */
type Changed = Promise<Partial<OutcomeDefinition> | null>;

export async function askForEffectiveDate(context: Context, outcome: Outcome): Changed {
  const message = "Enter a date the outcome becomes effective in statistics calculation.";
  const answer = await prompted(context, { message, date: true, input: outcome.get("effectiveDate") });
  if (answer === null) return null;
  const typed = String(answer).trim();
  const effectiveDate = toShownDate(typed);
  // Blank input is let through, so the field can be submitted empty without a complaint about its
  // format. Only text that was typed and yields no date gets the alert.
  if (!typed || effectiveDate) return { effectiveDate };
  context.dispatch(UIActions.Actions.ShowAlert("Please check the format of the date"));
  return null;
}

export async function askForDateLabel(context: Context, outcome: Outcome): Changed {
  const message =
    "Please enter a label that represents the date collected from the specialist when selecting this outcome (e.g. appointment date).";
  const answer = await prompted(context, { message, text: true, input: outcome.get("dateLabel") ?? "" });
  // A null answer changes nothing, while a blank one clears the label: "  " is trimmed to "" and
  // becomes null.
  return answer === null ? null : { dateLabel: String(answer).trim() || null };
}

export async function askForForm(context: Context, service: NodeProps["service"]): Changed {
  const forms = [...(service.get("forms") ?? [])].map((form) => ({ id: form.get("id"), name: form.get("name") }));
  const answer = await prompted(context, {
    message: "Select a form to use for this outcome",
    optionType: "select",
    selectPrompt: "Select a form",
    options: [
      ...forms.map(({ id, name }) => ({ value: id, label: name })),
      { value: 0, label: "- Use Default Output Form -" },
    ],
  });
  if (answer === null) return null;
  const formId = String(answer).trim();
  // Ids are compared as text because the answer was made a string. The default option gives formId
  // "0", and form is then undefined unless a listed form has that id.
  return { formId, form: forms.find(({ id }) => String(id) === formId) };
}
