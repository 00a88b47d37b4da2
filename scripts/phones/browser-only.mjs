const texts = /^(RCTText|RCTVirtualText|RNSVG(Text|TSpan|TextPath))$/;
const numbers =
  /^(width|height|(min|max)(Width|Height)|margin\w*|padding\w*|top|left|right|bottom|border\w*(Width|Radius)|flex(Basis|Grow|Shrink)?|gap|rowGap|columnGap|fontSize|lineHeight|letterSpacing|opacity|zIndex|elevation|shadow(Radius|Opacity)|aspectRatio)$/;
const words = {
  position: ['absolute', 'relative', 'static'],
  display: ['flex', 'none', 'contents'],
  overflow: ['visible', 'hidden', 'scroll'],
};

/** The components around a view, the nearest first: a name that a developer can look for. */
function whereIs({ handle }) {
  const names = [];
  for (let one = handle; one && names.length < 6; one = one.return) {
    const { type } = one;
    const name = typeof type === 'string' ? '' : (type?.displayName ?? type?.name ?? type?.render?.name);
    if (name && !/^(View|Text|Animated|Anonymous)/.test(name)) names.push(name);
  }
  return names.join(' in ');
}

/** Moving views get their values from a thread that isn't there: some have none, others an object for a number. */
function isMoving({ handle }) {
  for (let one = handle, near = 0; one && near < 4; one = one.return, near++) {
    if (/^Animated/.test(one.type?.displayName ?? one.type?.name ?? '')) return true;
  }
  return false;
}

/** What a browser draws and a phone doesn't: it would take the app down, or leave something out. */
export function browserOnly(phone) {
  const faults = new Set();
  for (const [node, parent] of phone.walk()) {
    const add = (what) => faults.add(`${what} (${whereIs(node)})`);
    if (node.view === 'RCTRawText' && !texts.test(parent?.view)) {
      add(`The text ${JSON.stringify(node.props.text)} stands outside a text element`);
    }
    for (const [name, value] of Object.entries(node.props)) {
      const isText = typeof value === 'string';
      const isWrong =
        (Number.isNaN(value) && !isMoving(node)) ||
        (isText && !value.includes('[object') && numbers.test(name) && !/^(-?[\d.]+%|auto)$/.test(value)) ||
        (isText && name in words && !words[name].includes(value));
      if (isWrong) add(`A phone takes no ${name}: ${value}`);
    }
  }
  return [...faults];
}
