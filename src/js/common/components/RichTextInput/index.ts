import { later } from "../../utils/pages/later";

/** A field for formatted text. As large as the rest of the page that has it, and few people come there. */
export const RichTextInput = later(async () => (await import("./RichTextEditor")).RichTextEditor, { ahead: false });
