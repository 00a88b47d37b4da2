import { DotLottieReact, setWasmUrl } from '@lottiefiles/dotlottie-react';
import program from '@lottiefiles/dotlottie-web/dist/dotlottie-player.wasm';
import type { AnimationSource } from './types';

// By itself the player fetches its program from a foreign host.
setWasmUrl(new URL(String(program.uri ?? program), document.baseURI).href);

const Player = ({ data, loop }: { data: AnimationSource; loop: boolean }) => (
  <DotLottieReact
    data={JSON.stringify(data)}
    autoplay
    loop={loop}
    // Under another screen a canvas has no size to go by, and keeps this one.
    width={data.w}
    height={data.h}
    style={{ width: '100%', height: '100%' }}
  />
);
export default Player;
