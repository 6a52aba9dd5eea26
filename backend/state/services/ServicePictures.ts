import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { Upload } from "../../fields";
import { Refusal } from "../Refusal";

/** What has a picture. Ids are unique among their kind alone. */
export type PictureOwner = "service" | "pathway" | "pathwayMap" | "triageHub" | "outcome";

export type Picture = Pick<Upload, "type" | "bytes">;

/** Those that were replaced stay: cases keep the service that they were sent to. */
export class ServicePictures {
  readonly #pictures = new Map<string, Picture>();

  save(owner: PictureOwner, ownerId: Id, id: Id, picture: Picture): void {
    this.#pictures.set(`${owner} ${ownerId} ${id}`, picture);
  }

  of(owner: PictureOwner, ownerId: string, id: string): Picture {
    const picture = this.#pictures.get(`${owner} ${ownerId} ${id}`);
    if (!picture) throw new Refusal(404, "There is no such picture.");
    return picture;
  }
}

export function pictureIn(dataAddress: string): Picture {
  const comma = dataAddress.indexOf(",");
  const [, type] = /^data:(image\/[\w.+-]+);base64$/.exec(dataAddress.slice(0, comma)) ?? [];
  if (!type) throw new Refusal(400, "This is no picture.");
  return { type, bytes: Buffer.from(dataAddress.slice(comma + 1), "base64") };
}
