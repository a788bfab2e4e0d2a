#!/usr/bin/env python3
"""What a doll, a dish or a bag takes where it stands, it takes in a finger, too: handed.py GAME SCENE [--every N] [ROOM...]

Each room is played twice, on fresh files. A finger brings things to all that can be carried and takes something: into hands,
onto heads, to mouths, into bowls. The second time another finger has lifted that holder, and lets go of it afterwards. Both
times the same becomes of each thing. With `--every` only each Nth place is tried.
"""
import json
import re
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

import pairs
from rooms import command_line
from run import Failed

HEIGHT = 4.5                                   # to which the other finger lifts the holder
ELSEWHERE = 'in the next room'                 # where a door leads before which a finger holds something
GONE = 'OnDestroyEvent'                        # told by what was eaten; a carrot grows anew in its bed, under the same name
# Events that tell nothing of the place.
ANYWHERE = re.compile('Ground|Air|Pointer|Rotation|Drag|Hold|Tapped|OnOver|onChangedState|onSit|onStand')


class Walk(pairs.Walk):
    def __init__(self, program, scene, root, is_lifted):
        super().__init__(program, scene, root)
        self.is_lifted, self.holder = is_lifted, None

    def look_at(self, x):
        if not self.holder:                    # it would slide along with the view
            super().look_at(x)

    def lift_holder(self, holder):
        """Answers the grip, or None when no finger gets it."""
        for _ in range(10):                    # a rabbit may just have hidden
            found = self.find(holder)
            grip = self.do(f'reach {found}')['at']
            if grip:
                break
            self.do('step 120')
        else:
            return None
        self.do('touch 1 down world %s %s' % tuple(grip), 'step 20')
        self.do(f'touch 1 move world {grip[0]} {grip[1] + 0.5}', 'step 1')     # only a finger that moves lifts it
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

    def is_asleep(self, holder):
        """Who sleeps holds nothing, and wakes up in a finger."""
        place = holder.rpartition('/')[0]
        return 'ZDSocket' in self.get(place)['components'] and 'Sleep' in self.get(place, 'ZDSocket socketTag')['name']

    def place_of(self, holder, below):
        """The place itself; the path of its holder is another one while a finger has it."""
        path = f'{self.get(self.find(holder))["path"]}/{below}'
        return next((each for each in self.do('receivers') if each['path'] == path), None)

    def fetch(self, thing, x):
        """A finger takes it off the floor near there. False: it gets it nowhere."""
        for aside in -2.5, 2.5, -4, 4, 0:      # something may stand there
            found = json.dumps(self.find(thing))
            self.do(f'set {found} ZDDraggableObject startXPos {x + aside}', f'set {found} ZDDraggableObject startYPos 0.5',
                    f'call {found} ZDDraggableObject ResetToInitialPosition false', 'step 70')
            if self.lift(thing):
                return True
        return False

    def bring_to(self, place, thing):
        """Answers what the two tell of that."""
        for path in place['path'], self.find(thing):
            self.do(f'listen {json.dumps(path)}')
        self.do('events')
        if 'ZDSocket' in self.get(place['path'])['components']:
            # Of two hands the one counts at which the finger points. Their areas reach as far as a neighbour's sleeve.
            self.move(self.position(place['path']) if place['path'].endswith('Hand') else place['at'])
        else:
            self.bring(thing, place['at'], self.middle)
        self.do('step 60')
        self.release()
        heard = [each['event'] for each in self.do('events')]
        if GONE in heard:
            del heard[heard.index(GONE) + 1:]
        return sorted({event for event in heard if not ANYWHERE.search(event)})

    def give(self, thing, holder, below):
        """Answers what becomes of it, and None when no finger gets one of the two."""
        x = self.position(self.find(holder))[0]
        self.look_at(x)
        self.take_out(thing)
        grip = self.is_lifted and self.lift_holder(holder)
        if grip is None:
            return None
        self.holder, result = holder, None
        if self.fetch(thing, x):
            place = self.place_of(holder, below)
            if place and place['at']:
                heard = self.bring_to(place, thing)
                result = ['used up' if GONE in heard else self.became(thing, holder), *heard]
            else:
                self.release()
        self.holder = None
        is_elsewhere = self.do('room')['room'] != self.room
        if grip:
            self.let_go_of_holder(grip)
            if result and GONE not in result and self.became(thing, holder) != result[0]:
                result[0] += f', and then {self.became(thing, holder)}'
        if result and not below.endswith('Hand'):
            result[0] = re.sub('(Left|Right)Hand', 'either hand', result[0])
        return [ELSEWHERE] if is_elsewhere else result

    def enter(self, room):
        self.room = room
        self.do(f'room {room}', 'step 600')
        self.ends = [self.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]

    def places(self):
        """Those on what can be carried: the holder, the path below it, and the things that fit."""
        carried = [each['path'] for each in self.things(self.room) if each['carried']]
        known = {path: list(self.known([path])) for path in dict.fromkeys(carried)}
        for place in self.do(f'receivers {self.room}'):
            holder = max((path for path in carried if place['path'].startswith(f'{path}/')), key=len, default=None)
            if holder and place['at'] and len(known[holder]) == 1 and not self.is_asleep(holder):
                fits = [thing for path in dict.fromkeys(place['fits']) if path != holder for thing in known.get(path, [])]
                yield known[holder][0][0], place['path'][len(holder) + 1:], fits

    def stand(self, every):
        """Gives two different things to each place. What was taken: the deeds, and what became of them."""
        for holder, below, fits in list(self.places())[::every]:
            taken = 0
            for thing in self.choose(fits, {'path': below}, ''):
                if taken == 2 or not self.find(holder):
                    break
                result = self.find(thing) and self.give(thing, holder, below)
                # else it lies beside, or a neighbour has it
                if result and (result[0] != 'beside' or len(result) > 1 and 'OnBeforeSocketReceieve' not in result):
                    taken += 1
                    yield (thing, holder, below), result
                self.put_away(thing)

    def repeat(self, deeds):
        for thing, holder, below in deeds:
            yield self.find(thing) and self.find(holder) and self.give(thing, holder, below)
            self.put_away(thing)


class Room:
    """Its walks, each on fresh files."""

    def __init__(self, program, scene, name):
        self.program, self.scene, self.name, self.problems, self.places = program, scene, name, [], 0

    def walk(self, is_lifted, play):
        with tempfile.TemporaryDirectory(prefix='handed-') as root:
            walk = Walk(self.program, self.scene, root, is_lifted)
            try:
                walk.enter(self.name)
                results = list(play(walk))
                walk.stop()
            except Failed as failure:
                walk.game.process.kill()
                results = []
                self.problems.append(f'{self.name}: {failure}')
            self.problems += walk.problems
            return results

    def stand(self, walk, every):
        self.places = len(list(walk.places()))
        return walk.stand(every)

    def faults(self, every):
        """How much was taken, and what another finger did not get rid of."""
        taken = self.walk(False, lambda walk: self.stand(walk, every))
        again = self.walk(True, lambda walk: walk.repeat([deed for deed, _ in taken]))
        for (deed, _), _ in filter(lambda pair: pair[0][1] != pair[1], zip(taken, again)):
            # Alone: what was played before may have hidden it, or drunk it up.
            alone = [self.walk(is_lifted, lambda walk: walk.repeat([deed])) for is_lifted in (False, True)]
            if alone[0] != alone[1] != [[ELSEWHERE]]:
                (thing, _), (holder, _), below = deed
                self.problems.append(f'{self.name}: {thing} to {holder}/{below}: {alone[0]}, in a finger {alone[1]}')
        print(f'{self.name}: {len(taken)} things taken', *self.problems, sep='\n', flush=True)
        return len(taken)


def main():
    wanted = command_line()
    program, rooms = wanted.game, wanted.rooms
    if not rooms:
        with tempfile.TemporaryDirectory(prefix='handed-') as root:
            survey = pairs.Play(program, wanted.scene, root)
            rooms = [room for room in survey.rooms() if room not in ('MainMenu', 'MinigameRoom')]
            survey.stop()
    rooms = [Room(program, wanted.scene, room) for room in rooms]
    with ThreadPoolExecutor(3) as pool:
        taken = sum(pool.map(lambda room: room.faults(wanted.every), rooms))
    takes = any(room.places for room in rooms)     # in a cave of gems nobody is handed anything
    sys.exit(1 if any(room.problems for room in rooms) or takes and not taken else 0)


if __name__ == '__main__':
    main()
