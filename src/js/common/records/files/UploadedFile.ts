/** A file that texts can link to: it is fetched from `baseUrl`, a whole address, by its code. */
export type UploadedFile = { name: string; baseUrl: string; securityCode: string };
