#!/usr/bin/env python3
"""What a tap has begun is over at the next start: begun.py GAME SCENE [ROOM...]

In every room all that answers a tap, and cannot be carried, is tapped. The game ends either in the middle of that, or when
all of it is over. Both ways the next start finds the room alike. Things are tapped in two rounds, as in kept.py.
"""
import os
import sys
import tempfile

from kept import Round, changed
from rooms import SCREENS, Play, tell_faults_of_ways

MIDDLE, END = 20, 1220                         # frames between the last finger and the pause. They are 20 s apart, so that a
                                               # lid that rattles every 5 s is as far both ways
AT_WILL = '/TrunkDoor/'                        # takes the colour of what it offers, which is another one every few seconds


def story(room, half, frames, seed=1):
    """How the room looks at the next start."""
    with tempfile.TemporaryDirectory(prefix='begun-') as root:
        play = Play(PROGRAM, SCENE, root)
        play.do(f'room {room} 0', 'step 150')
        waiting = [thing['at'] for thing in play.props(room) if not thing['carried']][half::2]
        for place in SCREENS:
            spots = list(filter(play.look(room, place), waiting))
            waiting = [spot for spot in waiting if spot not in spots]
            play.do(f'seed {seed}')            # what a lot decides is the same both ways
            play.tap(spots)
            play.do(f'step {frames}', 'pause')
            play.stop()
            play.start()
            play.do(f'room {room} {place}', f'step {END - frames}')      # what comes with time comes both ways
        way = Round(play, room)
        seen = way.rest()
        play.stop()
        return seen, way.restless, play.problems


def faults(room, half):
    over, restless, problems = story(room, half, END)
    found, moving, others = story(room, half, MIDDLE)
    unlike = {path for path in changed(over, found) - restless - moving if AT_WILL not in path}
    if unlike:                                 # unless chance decides how that looks
        other, by_itself, _ = story(room, half, END, seed=2)
        unlike -= changed(over, other) | by_itself
    print(f'{room}, half {half}', flush=True)
    return [f'{room}: {sorted(unlike)} would look otherwise if it had been over'] * bool(unlike) + problems + others


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    tell_faults_of_ways(PROGRAM, SCENE, faults, (0, 1))
