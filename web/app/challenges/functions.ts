// What the challenges room offers by name.
export { joinChallenge, leaveChallenge, startChallengeSession } from './join.ts';
export { loadChallenges, openBoard, reconcileScores } from './load.ts';
export { challengeLoadHTML } from './on-now.ts';
export { chCloseOne, chOpenOne, renderChallenges, showWithin } from './screen.ts';
export { drawOthers, watchTogether } from './together.ts';
