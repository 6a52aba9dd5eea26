/*
 * Pairs each purpose an organisation puts forms to with the form serving it, and shows the pair as
 * a tag beside a link that hands the form to `onOpen`. The pairs are worked out from the owner's
 * record on every render, and nothing is shown when no pair holds a form.
 */
import { Tag } from "antd";
import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Holding } from "../../../common/utils/store/holding";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { FormEntity } from "../../utils/formUsages";
import classes from "./ReferralFormsManager.module.css";

type Form = Persistent<ReferralForm>;
type Use = [name: string, form: Form | null | undefined];

type FormsInUseProps = FormEntity & { onOpen: (form: Form) => void };

/** The forms that the organisation itself uses, each under its purpose. */
export function FormsInUse({ onOpen, ...owner }: FormsInUseProps): ReactElement | null {
  const uses = usesOf(owner);
  // The length of the list would not do as a test: a service without any forms still yields three
  // pairs, all of them empty.
  if (!uses.some(([, form]) => form)) return null;
  return (
    <section>
      <h3 className={classes.label}>{owner.entityType === "service" ? "Service" : "Practice"} forms</h3>
      <ul className={classes.uses}>
        {uses.map(([name, form], position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a form may have several purposes
          <li key={position}>
            <Tag>{name}</Tag>
            {form && <TextLink onClick={() => onOpen(form)}>{form.get("name")}</TextLink>}
          </li>
        ))}
      </ul>
    </section>
  );
}

function usesOf(owner: FormEntity): Use[] {
  const asking: Holding<{ questionnaireForms?: Iterable<Form> }> = owner.entity;
  const questionnaires = [...(asking.get("questionnaireForms") ?? [])].map((form): Use => ["Questionnaire", form]);
  if (owner.entityType === "practice") return questionnaires;
  const { entity } = owner;
  const prescreenForm = entity.get("prescreenForm");
  // The first three purposes are listed even when they have no form, so the tag then stands
  // without a link. Chat falls back on the output form: a service with only that form shows it
  // under both "Specialist report" and "Chat".
  return [
    ["Referral form", entity.get("inputForm")],
    ["Specialist report", entity.get("outputForm")],
    ["Chat", entity.get("chatForm") ?? entity.get("outputForm")],
    ...(prescreenForm ? [["Prescreen", prescreenForm] satisfies Use] : []),
    ...questionnaires,
  ];
}
