#!/usr/bin/env python3
"""A machine ends its work although the game has ended in the middle of it: ended.py GAME [--every N] [MACHINE...]

Each of the machines of again.py is begun. Soon afterwards the game is closed and started again, and there the work is done in
its time. With `--every` only each Nth machine is played.
"""
import tempfile

import again
from run import Failed, check

OVER = {'puzzle', 'soup', 'stove',             # celebrate, flash or flare for a moment, and are at rest after a start
        'films', 'balloons', 'loom', 'royal washer'}     # wait for the next tap


def parts(turn):
    """What is done before the end, and afterwards. It comes in the longest wait; none where a finger is needed in it."""
    waits = [int(step[5:]) if step.startswith('step ') else 0 for step in turn]
    longest = waits.index(max(waits)) if any(waits) else len(turn)
    before, after = turn[:longest], turn[longest + 1:]
    holds = 'take ' in ' '.join(before).split('release')[-1]
    return None if holds else ([*before, f'step {max(waits) // 5}'], [f'step {max(waits)}', *after])


def play(program, root, machine):
    before, after = parts(machine.turn)
    twin = machine.twins[3]
    for begin, steps in (machine.begin, before), ([line for line in machine.begin if line.startswith('listen ')], after):
        game = again.Child(program, root, machine)
        game.begin = begin
        try:
            game.enter()
            game.play(steps, twin)
            if steps is after:
                game.see(machine, twin)
                check(game.ask('problems'), '. == []')
            game.do('pause')
            game.quit()
        finally:
            game.process.kill()
            game.process.wait()


def fault(program, name):
    with tempfile.TemporaryDirectory(prefix='ended-') as root:
        try:
            play(program, root, again.MACHINES[name])
        except Failed as failure:
            return f'{name}: {failure}'


if __name__ == '__main__':
    again.play_machines(__doc__, fault, [name for name, machine in again.MACHINES.items() if name not in OVER and parts(machine.turn)])
