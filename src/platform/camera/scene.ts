/** What the browser's camera shows when there is none: a parked moped, portrait like a phone. */
const scene = `<svg xmlns="http://www.w3.org/2000/svg" width="900" height="1600" viewBox="0 0 900 1600">
<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="#9cc3d5"/><stop offset="1" stop-color="#e9e4d4"/></linearGradient></defs>
<rect width="900" height="1600" fill="url(#sky)"/>
<path d="M0 520h210v-150h190v250h170V300h210v240h120v520H0z" fill="#b9a99a"/>
<path d="M50 600h60v90H50zm0 180h60v90H50zm200-320h80v110h-80zm0 210h80v110h-80zm370-280h90v120h-90zm0 220h90v120h-90z" fill="#8d7f74"/>
<path d="M0 1000h900v110H0z" fill="#cfcabf"/><path d="M0 1110h900v490H0z" fill="#767b80"/>
<path d="M40 1330h240v26H40zm330 0h240v26H370zm330 0h200v26H700z" fill="#d9dcdd"/>
<ellipse cx="455" cy="1186" rx="330" ry="26" fill="#5b6064"/>
<g stroke="#23292e" stroke-width="26" fill="#aeb6bb"><circle cx="225" cy="1090" r="84"/><circle cx="690" cy="1090" r="84"/></g>
<path d="M150 1010q20-90 150-96h150l40 110h70l45-230-50-22 10-34 110 46-20 90 70 196-40 30H300q-40-60-150-90z" fill="#54687a"/>
<path d="M250 880h230q30 6 26 44H240q-20-30 10-44z" fill="#2b3136"/>
<path d="M578 738l90-46" stroke="#2b3136" stroke-width="20" stroke-linecap="round"/>
<rect x="300" y="950" width="120" height="62" rx="8" fill="#fff"/><path d="M316 968h88m-88 26h60" stroke="#23292e" stroke-width="12"/>
</svg>`;

export const sceneAddress = `data:image/svg+xml,${encodeURIComponent(scene)}`;
