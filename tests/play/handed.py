#!/usr/bin/env python3
"""What a doll, a dish or a bag takes where it stands, it takes in a finger, too: handed.py GAME SCENE [--every N] [ROOM...]

Each room is played twice, on fresh files. A finger brings things to all that can be carried and takes something: into hands,
onto heads, to mouths, into bowls. The second time another finger has lifted that holder, and lets go of it afterwards. Both
times the same becomes of each thing. With `--every` only each Nth place is tried.
"""
import argparse
import json
import os
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

import pairs
from run import Failed

HEIGHT = 4.5                                   # to which the other finger lifts the holder
ANYWHERE = 'Ground', 'Air', 'Pointer', 'Rotation', 'Drag', 'Hold', 'Tapped', 'OnOver', 'State', 'onSit', 'onStand'      # what things tell anywhere


class Walk(pairs.Walk):
    def __init__(self, program, scene, root, is_lifted):
        super().__init__(program, scene, root)
        self.is_lifted, self.holder, self.results = is_lifted, None, {}

    def look_at(self, x):
        if not self.holder:                    # it would slide along with the view
            super().look_at(x)

    def lift_holder(self, holder):
        """Answers the grip, or None when no finger gets it."""
        found = self.find(holder)
        grip = self.do(f'reach {found}')['at']
        if not grip:
            return None
        self.do('touch 1 down world %s %s' % tuple(grip), 'step 20')
        for step in range(1, 9):
            self.do(f'touch 1 move world {grip[0]} {grip[1] + (HEIGHT - grip[1]) * step / 8}', 'step 1')
        self.do('step 10')
        if self.get(self.find(holder), 'ZDDraggableObject isMoving'):
            return grip
        self.do(f'touch 1 up world {grip[0]} {HEIGHT}', 'step 60')
        return None

    def let_go_of_holder(self, grip):
        for step in range(7, -1, -1):
            self.do(f'touch 1 move world {grip[0]} {grip[1] + (HEIGHT - grip[1]) * step / 8}', 'step 1')
        self.do('step 10', 'touch 1 up world %s %s' % tuple(grip), 'step 90')

    def became(self, thing, holder):
        found = self.find(thing)
        if not found or not self.get(found)['active']:
            return 'used up'
        before, isBelow, below = self.get(found)['path'].partition(f'{holder[0]}/')
        return below.rpartition('/')[0] if isBelow else 'beside'

    def place_of(self, holder, below):
        """The place itself; the path of its holder is another one while a finger has it."""
        path = f'{self.get(self.find(holder))["path"]}/{below}'
        return next((each for each in self.do('receivers') if each['path'] == path), None)

    def give(self, thing, holder, below):
        """Answers what becomes of it, None when it could not be tried."""
        x = self.position(self.find(holder))[0]
        self.look_at(x)
        for aside in -2.5, 2.5, -4, 4:         # something may stand there
            self.take_out(thing)
            found = json.dumps(self.find(thing))
            self.do(f'set {found} ZDDraggableObject startXPos {x + aside}', f'set {found} ZDDraggableObject startYPos 0.5',
                    f'call {found} ZDDraggableObject ResetToInitialPosition false', 'step 70')
            if self.do(f'reach {self.find(thing)}')['at']:
                break
        else:
            return None
        grip = self.lift_holder(holder) if self.is_lifted else True
        if not grip:
            return None
        self.holder = holder
        result = None
        if self.lift(thing):
            place = self.place_of(holder, below)
            if place and place['at']:
                for path in place['path'], self.find(thing):
                    self.do(f'listen {json.dumps(path)}')
                self.do('events')
                if 'ZDSocket' in self.get(place['path'])['components']:
                    self.move(place['at'])     # of two hands the one counts at which the finger points
                else:
                    self.bring(thing, place['at'], self.middle)
                self.do('step 60')
                self.release()
                heard = {each['event'] for each in self.do('events') if not any(word in each['event'] for word in ANYWHERE)}
                result = [self.became(thing, holder), *sorted(heard)]
            else:
                self.release()
        self.holder = None
        if self.is_lifted:
            self.let_go_of_holder(grip)
            if result and self.became(thing, holder) != result[0]:
                result[0] += f', and then {self.became(thing, holder)}'
        return result

    def try_room(self, room, every):
        self.room = room
        self.do(f'room {room}', 'step 600')
        self.ends = [self.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]
        carried = [each['path'] for each in self.things(room) if each['carried']]
        known = {path: list(self.known([path])) for path in dict.fromkeys(carried)}     # their paths change in play
        places = []
        for place in self.do(f'receivers {room}'):
            holder = max((path for path in carried if place['path'].startswith(f'{path}/')), key=len, default=None)
            if holder and place['at'] and place['fits'] and len(known[holder]) == 1:
                fits = [thing for path in dict.fromkeys(place['fits']) if path != holder for thing in known.get(path, [])]
                places.append((known[holder][0][0], place['path'][len(holder) + 1:], fits))
        for holder, below, fits in places[::every]:
            given = 0
            for thing in self.choose(fits, {'path': below}, ''):
                if given == 2 or not self.find(holder):
                    break
                result = self.give(thing, holder, below) if self.find(thing) else None
                if result:
                    given += 1
                    self.results[f'{thing[0]} to {holder[0]}/{below}'] = result
                self.put_away(thing)


def play(program, scene, room, every, is_lifted):
    with tempfile.TemporaryDirectory(prefix='handed-') as root:
        walk = Walk(program, scene, root, is_lifted)
        try:
            walk.try_room(room, every)
            walk.stop()
        except Failed as failure:
            walk.game.process.kill()
            walk.problems.append(f'{room}: {failure}')
        return walk.results, walk.problems


def main():
    parser = argparse.ArgumentParser()
    parser.add_argument('game')
    parser.add_argument('scene')
    parser.add_argument('rooms', nargs='*')
    parser.add_argument('--every', type=int, default=1)
    wanted = parser.parse_args()
    program = os.path.abspath(wanted.game)
    rooms = wanted.rooms
    if not rooms:
        with tempfile.TemporaryDirectory(prefix='handed-') as root:
            survey = pairs.Play(program, wanted.scene, root)
            rooms = [room for room in survey.rooms() if room not in ('MainMenu', 'MinigameRoom')]
            survey.stop()
    found, taken = [], 0
    for room in rooms:
        with ThreadPoolExecutor(2) as pool:
            (standing, problems), (lifted, others) = pool.map(
                lambda is_lifted: play(program, wanted.scene, room, wanted.every, is_lifted), (False, True))
        given = {what: result for what, result in standing.items() if result[0] != 'beside' or
                 len(result) > 1 and 'OnBeforeSocketReceieve' not in result}       # else a neighbour has it
        taken += len(given)
        found += problems + others
        for what, result in given.items():
            if lifted.get(what) != result:
                found.append(f'{room}: {what}: {result}, in a finger {lifted.get(what)}')
        print(f'{room}: {len(given)} things taken', flush=True)
    print(*found, sep='\n')
    sys.exit(1 if found or not taken else 0)


if __name__ == '__main__':
    main()
