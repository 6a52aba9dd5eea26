/** path`/consultation/case/${id}`: every value becomes one segment, whatever characters it holds. */
export function path(literals: TemplateStringsArray, ...values: (string | number)[]): string {
  return literals.reduce((text, literal, index) => text + segment(values[index - 1]) + literal);
}

function segment(value: string | number | undefined): string {
  const encoded = encodeURIComponent(value ?? "");
  // Dots survive the encoding and are steps in a path, also as "%2E": encoded twice they name nothing.
  return /^\.{1,2}$/.test(encoded) ? encoded.replaceAll(".", "%252E") : encoded;
}
