#!/usr/bin/env python3
"""What was begun is over at the next start: begun.py GAME SCENE [ROOM...]

Screen by screen all that only answers taps is tapped, in empty rooms and with something put into each socket; or what fits
is carried to each. Then the game ends, either in the middle of the shows or after them. Both ways the next start finds the
same: each thing in the same place, and the room looks alike.
"""
import os
import sys
import tempfile

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = [HERE, os.path.dirname(HERE)]
import props
from kept import Round, changed
from rooms import Play, tell_faults_of_ways

MIDDLE, END = 40, 2400                         # frames between the fingers and the pause


def holders(play, room):
    """Where each thing is, by the names of all that it is in."""
    return {thing['path'] for thing in play.things(room) if thing['carried']}


def filled(play, room):
    """Taps, once something lies in each socket."""
    for place, act, spots in props.carrying(play, room):
        play.look(room, place)
        act(play, spots)
        play.do('step 300')
    return props.tapping(play, room, carried=False)


def empty(play, room):
    return props.tapping(play, room, carried=False)


def story(room, planner, frames):
    with tempfile.TemporaryDirectory(prefix='begun-') as root:
        play = Play(PROGRAM, SCENE, root)
        play.do(f'room {room} 0', 'step 150')
        plan = planner(play, room)
        for place, act, spots in plan:
            play.look(room, place)
            act(play, spots)
            play.do(f'step {frames}')
            play.do('pause')
            play.stop()
            play.start()
            play.do(f'step {END - frames}')    # what comes with time comes both ways
        way = Round(play, room)
        seen = way.rest()
        found = holders(play, room)
        play.stop()
        return found, seen, way.restless, play.problems


def faults(room, planner):
    things, looks, restless, problems = story(room, planner, END)
    found, seen, moving, others = story(room, planner, MIDDLE)
    kinds = {'elsewhere': sorted(things - found), 'came': sorted(found - things), 'looks otherwise': sorted(changed(looks, seen) - restless - moving)}
    print(f'{room}, {planner.__name__}', flush=True)
    return [f'{room}, {planner.__name__}, {what}: {which}' for what, which in kinds.items() if which] + problems + others


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    props.PROGRAM, props.SCENE = PROGRAM, SCENE
    tell_faults_of_ways(PROGRAM, SCENE, faults, (empty, filled, props.carrying))
