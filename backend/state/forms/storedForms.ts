import type { FieldPicture, ReferralForm, ReferralFormField } from "../../../src/js/common/records/forms/ReferralForm";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { pictureIn } from "../services/ServicePictures";
import type { Services } from "../services/services";
import { complete } from "./fieldKinds";
import type { GivenForm } from "./formIn";

/** A field keeps its id for good, or answers would lose their question; a new one has a fraction or a text. */
export function stored(services: Services, id: Id, form: GivenForm): ReferralForm {
  const fields = form.fields.map(({ originalFieldId, ...field }) => ({
    ...complete(field),
    ...(originalFieldId && services.hasGiven(field.id) && { originalFieldId }),
    ...withPictures(field, (picture) => storedPicture(services, picture)),
  }));
  const idFor = (given: Id) => (services.hasGiven(given) ? Number(given) : services.newId());
  return { ...form, id, fields: renumbered(fields, idFor) };
}

/** Its fields know which ones they came from: what was answered there can be taken over. */
export function copyOf(services: Services, form: ReferralForm): ReferralForm {
  const fields = form.fields.map((field) => ({ ...field, originalFieldId: field.id }));
  return { ...form, id: services.newId(), fields: renumbered(fields, () => services.newId()) };
}

/** The ids in a file are those of another form, perhaps of another server. */
export function imported(services: Services, form: GivenForm): ReferralForm {
  return stored(services, services.newId(), { ...form, fields: renumbered(form.fields, (id) => `imported ${id}`) });
}

/** As a file takes it along: with its pictures. */
export function exported({ fieldPictures }: Services, { id: _, ...form }: ReferralForm): GivenForm {
  const withData = ({ id }: FieldPicture): FieldPicture | undefined => {
    const picture = fieldPictures.get(String(id));
    return picture && { id: null, data: `data:${picture.type};base64,${picture.bytes.toString("base64")}` };
  };
  return { ...form, fields: form.fields.map((field) => ({ ...field, ...withPictures(field, withData) })) };
}

/** Questions that wait for another one follow its id; without that one they wait no longer. */
function renumbered(fields: ReferralFormField[], idFor: (former: Id) => Id): ReferralFormField[] {
  const ids = new Map(fields.map(({ id }) => [String(id), idFor(id)]));
  return fields.map(({ dependentFieldId, dependentValue, ...field }) => {
    const awaited = dependentFieldId ? ids.get(String(dependentFieldId)) : undefined;
    return {
      ...field,
      id: ids.get(String(field.id)) ?? field.id,
      ...(awaited !== undefined && { dependentFieldId: awaited, dependentValue }),
    };
  });
}

/** A copied field goes on with the same one. */
function storedPicture(services: Services, { id, data }: FieldPicture): FieldPicture | undefined {
  if (!data) return services.fieldPictures.has(String(id)) ? { id } : undefined;
  const newId = services.newId();
  services.fieldPictures.set(String(newId), pictureIn(data));
  return { id: newId };
}

const PICTURES = ["pictureDesktop", "pictureMobile"] as const;

function withPictures(
  field: ReferralFormField,
  change: (picture: FieldPicture) => FieldPicture | undefined,
): Partial<ReferralFormField> {
  return Object.fromEntries(PICTURES.flatMap((name) => (field[name] ? [[name, change(field[name])]] : [])));
}
