/** Wine refuses the way in which fetch connects. The tests ask it only for the address of a browser. */
const { get } = require('node:http');

globalThis.fetch = (url) =>
  new Promise((resolve, reject) => {
    get(String(url), (reply) => {
      let text = '';
      reply.on('data', (part) => {
        text += part;
      });
      reply.on('end', () => resolve({ ok: true, text: async () => text, json: async () => JSON.parse(text) }));
    }).on('error', reject);
  });
