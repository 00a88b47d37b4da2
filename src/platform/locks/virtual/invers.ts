/*
 * Plays the lock's side of a login by token followed by signed orders. The phone writes its token
 * in packets, and once the last one is in, the verdict goes out as a notification. A known token
 * opens the challenge for reading, and an order signed with that pass's session key over the
 * challenge moves the bolt. All this state belongs to one connection, so each new one starts
 * without a pass.
 */
import { hmac } from '@noble/hashes/hmac.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { type Bolt, isSame, randomBytes, type Speech } from './bolt';

const uuid = (part: string) => `869cef${part}-b058-11e4-ab27-00025b03e1f4`;
const CONTROL = { service: uuid('80'), token: uuid('82'), command: uuid('84') };
const INFORMATION = { service: uuid('a0'), challenge: uuid('a2'), status: uuid('a5'), verdict: uuid('b0') };

const PACKET = 20;
const WRONG_TOKEN = 3;
const statusBytes = { halfway: 0, closed: 1, open: 2 };

export interface InversPass {
  token: Uint8Array;
  sessionKey: Uint8Array;
}

/** Lets in whoever brings one of its passes, and obeys orders that are signed for this connection. */
export const inversSpeech = (passes: readonly InversPass[], bolt: Bolt): Speech => ({
  services: {
    [CONTROL.service]: [CONTROL.token, CONTROL.command],
    [INFORMATION.service]: [INFORMATION.challenge, INFORMATION.status, INFORMATION.verdict],
  },
  connect(notify) {
    const challenge = randomBytes(8);
    let token: number[] = [];
    let pass: InversPass | undefined;

    // The first byte counts the token bytes still to come, this packet's included; the second is
    // skipped. A token of 30 bytes comes as 30 with 18 bytes, which waits for more, then as 12
    // with 12, which completes it.
    function takePacket([left = 0, , ...piece]: number[]) {
      token.push(...piece);
      if (left > piece.length) return;
      pass = passes.find((known) => isSame(token, [...known.token]));
      token = [];
      notify(INFORMATION.verdict, [pass ? 0 : WRONG_TOKEN]);
    }
    function obey(frame: number[]) {
      if (!pass || frame.length !== PACKET) return;
      const order = frame.slice(0, 10);
      // The challenge is drawn anew for each connection, so a frame signed for an earlier one
      // fails here. Only the first 10 of the 20 signature bytes travel, which with the 10 of the
      // order fill one packet.
      const signature = hmac(sha1, pass.sessionKey, Uint8Array.from([...order, ...challenge]));
      if (!isSame(frame.slice(10), [...signature.subarray(0, 10)])) return;
      if (order.slice(1).some((byte) => byte !== 0)) return;
      if (order[0] === 10) bolt.move('open');
      if (order[0] === 5) bolt.move('closed');
      // Built after the move, so it tells where the bolt really ended up, even if it didn't obey.
      const status = Array<number>(PACKET).fill(9);
      status[1] = statusBytes[bolt.place()];
      notify(INFORMATION.status, status);
    }
    return {
      read: (from) => (from === INFORMATION.challenge && pass ? challenge : []),
      write(to, bytes) {
        if (bytes.length > PACKET) throw new Error('Too long for one packet');
        if (to === CONTROL.token) takePacket(bytes);
        if (to === CONTROL.command) obey(bytes);
      },
    };
  },
});
