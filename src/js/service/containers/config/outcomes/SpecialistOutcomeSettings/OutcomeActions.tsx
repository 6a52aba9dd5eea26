/*
 * Lays out the controls of one outcome in two rows: buttons that open a dialog or ask a question,
 * and switches for its yes-or-no fields. How much is shown depends on the node. At the service
 * everything is available, while a pathway or triage hub can remove the outcome and set just the
 * flags marked `isOfNode`. Some controls dispatch an action that opens a dialog elsewhere; others
 * await an answer through `ask` and write it to the outcome themselves.
 */
import type { ReactElement } from "react";
import type { OutcomeDefinition } from "../../../../../common/records/cases/OutcomeDefinition";
import { classNames } from "../../../../../common/utils/screen/styled";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { DeleteAction } from "../../DeleteAction";
import { SubpropertySwitch } from "../../SubpropertySwitch";
import { ItemAction } from "../../settings/ItemAction";
import { OutcomeRedirectServiceSetting } from "../OutcomeRedirectServiceSetting";
import type { OutcomeProps } from "./OutcomeItem";
import { askForDateLabel, askForEffectiveDate, askForForm } from "./outcomeQuestions";
import classes from "./SpecialistOutcomeSettings.module.css";
import { useOutcomeChange } from "./useOutcomeChange";

const { EditOutcomeReportMail, ToggleEditOutcomeErsLinkModal, ToggleEditOutcomeModal } = ServiceActions.Actions;

/**
 * Describes one switch: the field of the outcome it sets, and how it looks.
 */
type Flag = {
  /**
   * Also serves as the React key of the switch, so a field may appear only once in the list.
   */
  subProperty: keyof OutcomeDefinition;
  /**
   * For a field that says the opposite of its label: "Dashboard" is about being shown, while the
   * field behind it is `hidden`.
   */
  inverted?: boolean;
  icon: string;
  title: string;
  text: string;
  /** Also where the outcome was only chosen from the service's. */
  isOfNode?: boolean;
};

/**
 * The switches appear in this order. A further yes-or-no field needs only an entry here; without
 * `isOfNode` it is offered at the service alone.
 */
const FLAGS: Flag[] = [
  {
    subProperty: "thisReplyable",
    icon: "fa-reply",
    title: "Toggle whether referrer may reply to cases with this outcome",
    text: "Reply",
    isOfNode: true,
  },
  {
    subProperty: "hidden",
    inverted: true,
    icon: "fa-eye",
    title: "Toggle whether this outcome appears in the outcome dashboard",
    text: "Dashboard",
  },
  {
    subProperty: "commentable",
    icon: "fa-paperclip",
    title: "Toggle whether referrer may attach comment and files to cases with this outcome",
    text: "Comments",
  },
  {
    subProperty: "fieldOptional",
    icon: "fa-asterisk",
    title: "Toggle whether all form fields are optional when this outcome is selected",
    text: "Optional fields",
  },
  {
    subProperty: "promptForDate",
    icon: "fa-calendar",
    title: "Toggle whether specialist is prompted for a date when selecting this outcome",
    text: "Date",
  },
];

/** What opens something comes first, what is only switched below it. */
export function OutcomeActions(props: OutcomeProps): ReactElement {
  // Two more controls at the service depend on data: the label of the date prompt can be changed
  // only while `promptForDate` is on, and the redirect switch appears only if the service has at
  // least one intermediate service to choose.
  const { isService, service, selected, dispatch, outcome } = props;
  const change = useOutcomeChange(props);
  // Takes the promise of a question that has already been put, so the callers open it and this
  // only waits. The fields in the answer are written to the outcome that was shown when the
  // question was asked.
  const ask = async (question: ReturnType<typeof askForForm>): Promise<void> => {
    const changed = await question;
    // Without an answer there is nothing to write, and the outcome stays as it was.
    if (changed) change(outcome, changed);
  };
  // At the service all five switches pass; elsewhere only "Reply" does, because `thisReplyable` is
  // the one entry with `isOfNode`. It can therefore differ between a pathway and its service.
  const flags = FLAGS.filter(({ isOfNode }) => isOfNode || isService);
  return (
    <div className={classes.controls}>
      <div className={classes.actions}>
        <DeleteAction
          dispatch={dispatch}
          selected={selected}
          property="specialistOutcomes"
          item={outcome}
          title="Remove outcome"
        />
        {isService && (
          <>
            <ItemAction
              title="Edit name and category"
              icon="fa-pencil"
              onClick={() => dispatch(ToggleEditOutcomeModal({ show: outcome }))}
            >
              Edit
            </ItemAction>
            <ItemAction
              title="Mailbox that receives the reports"
              icon="fa-inbox"
              onClick={() => dispatch(EditOutcomeReportMail(outcome))}
            >
              Mailbox
            </ItemAction>
            <ItemAction
              title="Effective date in statistics"
              icon="fa-bar-chart"
              onClick={() => ask(askForEffectiveDate({ dispatch }, outcome))}
            >
              Effective date
            </ItemAction>
            <ItemAction
              title="Select a form to use for this outcome"
              icon="fa-list"
              onClick={() => ask(askForForm({ dispatch }, service))}
            >
              Form
            </ItemAction>
            <ItemAction
              title="Select linked eRS service"
              onClick={() => dispatch(ToggleEditOutcomeErsLinkModal({ show: outcome }))}
            >
              <strong className={outcome.get("isErs") ? undefined : classes.unlinked}>eRS</strong>
            </ItemAction>
          </>
        )}
      </div>
      <div className={classNames(classes.flags, isService && classes.ownRow)}>
        {flags.map(({ subProperty, inverted, icon, title, text }) => (
          <SubpropertySwitch
            key={subProperty}
            dispatch={dispatch}
            selected={selected}
            property="specialistOutcomes"
            item={outcome}
            subProperty={subProperty}
            inverted={inverted}
            title={title}
            icon={<i className={`fa ${icon}`} aria-hidden="true" />}
          >
            {text}
          </SubpropertySwitch>
        ))}
        {isService && outcome.get("promptForDate") && (
          <span className={classes.dateLabel}>
            <ItemAction
              title="Click to change the label of the date prompt"
              icon="fa-calendar-check-o"
              onClick={() => ask(askForDateLabel({ dispatch }, outcome))}
            >
              {outcome.get("dateLabel") || "Label of the date"}
            </ItemAction>
          </span>
        )}
        {isService && Boolean(service.get("intermediateServices")?.size) && (
          <OutcomeRedirectServiceSetting
            dispatch={dispatch}
            selected={selected}
            item={outcome}
            title="Toggle whether cases with this outcome go on to an intermediate service"
            icon={<i className="fa fa-share" aria-hidden="true" />}
          />
        )}
      </div>
    </div>
  );
}
