/**
 * The addresses of files, and of the service that scales pictures. Web pages have no ending, and the gallery
 * lies on the phone.
 */
const files =
  /(https?:\/\/)(localhost|127\.0\.0\.1)(?=(:\d+)?\/(host\/image\b|(?!host\/gallery\/)[\w/-]+\.\w+))/g

/**
 * The same with this machine's other name in each address of a file, and the other way round. To a browser that is
 * another site, which lets no web page read what it has.
 */
export const onFileServer = (text: string) =>
  text.replace(files, (_, scheme, name) => scheme + (name === 'localhost' ? '127.0.0.1' : 'localhost'))
