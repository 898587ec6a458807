/** Cuts a process's output into lines, also where a piece of it ends within a letter. */
export function lineCutter(heard: (line: string) => void): (piece: Uint8Array) => void {
  const reader = new TextDecoder();
  let rest = '';
  return (piece) => {
    const lines = (rest + reader.decode(piece, { stream: true })).split('\n');
    rest = lines.pop() ?? '';
    for (const line of lines) heard(line);
  };
}
