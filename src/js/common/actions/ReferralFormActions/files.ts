import { http } from "../../utils/server/http";
import type { HandlerContext } from "../../utils/store/buildActions";
import { attempt } from "../attempt";

/** A document that texts can link to. `baseUrl` is the server's whole address. */
export type UploadedFile = { baseUrl: string; securityCode: string; name: string };

type Upload = { file: File; progressCallback: (stored: UploadedFile) => void };

/** What the texts of forms lead to. */
export const fileHandlers = {
  async UploadFile(
    context: HandlerContext<Pick<Upload, "progressCallback">>,
    { file, progressCallback }: Upload,
  ): Promise<void> {
    context.dispatchMe({ progressCallback });
    const stored = await attempt(
      context,
      () => http.upload<UploadedFile>("/api/admin/uploadFile", { file }),
      "Upload error, please use a valid file.",
    );
    if (stored) progressCallback(stored);
  },
};
