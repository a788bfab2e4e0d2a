#!/usr/bin/env python3
"""What a child puts down can be taken up again: reach.py GAME SCENE [--every N] [ROOM...]

In every room a marble is let go all along the floor, near and far, and on every shelf, table and ledge. Each time a
finger takes it again where it can be seen. Of these places, only every Nth is tried.
"""
import argparse
import glob
import os
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

from rooms import HERE, Play

STEP = 0.5                                     # from place to place
DEPTHS = 0.05, 0.5, 1, 1.5, 1.95               # on the floor
LIFT = 0.15                                    # above what it falls onto
LEAST = 0.03                                   # square units in which a finger takes what it sees
MARBLE = '''{"blueprint": "Carried", "name": "LostMarble", "picture": "food-strawberry", "set": {"ZDDraggableObject.canBeDestroyed": false}}'''


def add_marble(scene, folder):
    """The scene as it is shipped, and the marble."""
    shipped, = glob.glob(os.path.join(HERE, f'../../content/**/{scene}.json'), recursive=True)
    with open(shipped) as file, open(os.path.join(folder, f'{scene}.json'), 'w') as out:
        out.write(f'{file.read().rstrip().removesuffix("]")}, {MARBLE}]')


def places(surfaces):
    """Where the marble's foot is let go."""
    for surface in surfaces:
        (left, low), (right, high) = surface['from'], surface['to']
        count = max(int((right - left) / STEP), 1)
        for number in range(count):
            x = left + (number + 0.5) * (right - left) / count
            for y in [low + depth for depth in DEPTHS if low + depth < high] if surface['area'] else [high + LIFT]:
                if 0 < y < 9:
                    yield x, y


class Walk:
    def __init__(self, play, room):
        self.play, self.room = play, room
        play.do(f'room {room} 0', 'step 5')
        self.left = play.do('room')['camera'][0]
        self.right = play.do(f'room {room} 1', 'step 5', 'room')['camera'][0]

    def look(self, x):
        share = (x - self.left) / (self.right - self.left) if self.right > self.left else 0.5
        self.play.do(f'room {self.room} {min(max(share, 0), 1)}', 'step 1')

    def let_go(self, grip, foot, place):
        """Takes it by the grip, and puts its foot there. False: the finger got something else."""
        self.look(grip[0])
        self.play.touch('down', [grip])
        holds = self.play.do('get LostMarble ZDDraggableObject isMoving')
        if holds:
            self.look(place[0])
            self.play.touch('move', [[place[i] + grip[i] - foot[i] for i in (0, 1)]])
            self.play.do('step 14')
        self.play.touch('up', [[place[i] + grip[i] - foot[i] for i in (0, 1)] if holds else grip])
        self.play.do('step 70')
        return holds


def faults(job):
    scene, room, every = job
    with tempfile.TemporaryDirectory(prefix='reach-') as root:
        add_marble(scene, root)
        play = Play(PROGRAM, scene, root, ['--more-content', root])
        walk = Walk(play, room)
        tried, found = 0, []
        reach = {'at': None}
        for x, y in list(places(play.do(f'surfaces {room}')))[::every]:
            if not reach['at']:  # from the room's start
                walk.look(x)
                play.do(f'set LostMarble ZDDraggableObject startXPos {x}', 'set LostMarble ZDDraggableObject startYPos 3', 'call LostMarble ZDDraggableObject ResetToInitialPosition false', 'step 70')
            marble = play.do('get LostMarble')
            reach = play.do('reach LostMarble')
            if not reach['at']: continue
            if not walk.let_go(reach['at'], marble['position'][:2], (x, y)):
                found.append(f'at {reach["at"]} a finger does not take what it sees')
                continue
            tried += 1
            reach = play.do('reach LostMarble')
            if reach['free'] < LEAST:
                marble = play.do('get LostMarble')
                found.append(f'let go at {x:.2f} {y:.2f}, lies at {marble["position"][0]:.2f} {marble["position"][1]:.2f} in {marble["path"]}, seen {reach["seen"]:.2f}, free {reach["free"]:.2f}, behind {reach["other"]}')
        play.stop()
        print(f'{room}: {tried} places, {len(found)} faults', flush=True)
        return [f'{room}: {fault}' for fault in found]


if __name__ == '__main__':
    parser = argparse.ArgumentParser()
    parser.add_argument('game')
    parser.add_argument('scene')
    parser.add_argument('rooms', nargs='*')
    parser.add_argument('--every', type=int, default=1)
    wanted = parser.parse_args()
    PROGRAM = os.path.abspath(wanted.game)
    with tempfile.TemporaryDirectory(prefix='reach-') as folder:
        survey = Play(PROGRAM, wanted.scene, folder)
        rooms = wanted.rooms or survey.rooms()
        survey.stop()
    with ThreadPoolExecutor(3) as pool:
        found = sum(pool.map(faults, [(wanted.scene, room, wanted.every) for room in rooms]), [])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
