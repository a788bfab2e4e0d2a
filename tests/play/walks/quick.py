#!/usr/bin/env python3
"""Quick taps end where slow ones do: quick.py GAME SCENE [ROOM...]

In every room each thing that answers a tap is tapped slowly, which tells all the ways in which it can rest: its pictures, and
what one goes on hearing. Then it is tapped twice or three times in a row, faster than it moves. It ends in one of these ways.
"""
import itertools
import os
import sys
import tempfile

from kept import ANEW, MOVES, changed
from rooms import SCREENS, USED_UP, Play, tell_faults_of_ways

GAPS = 3, 15, 40                               # frames between the taps
WAITS, LONGEST = (50, 17), 900                 # frames: between two looks, in step with nothing that swings, and until every show has ended
LOOKS = 12                                     # in which everything that moves now and then has moved
SLOWLY, AT_MOST = 3, 50                        # taps. The second is for what has many looks, or goes by lot, as the tunes of a radio
OTHERS = '/SoupPot/', '/Pole/'                 # hands out soup until it is empty; turns, picture by picture, and stops anywhere
ROOM_PARTS = {'Saved', 'Fixed', 'Floor', 'FloorLine', 'Corner', 'Gifts'}


def has_turned(one, other):
    """It only stands otherwise."""
    return one and other and MOVES not in (one, other) and one['picture'] == other['picture'] and one['color'] == other['color']


class Ends:
    """The ways in which a thing was seen to rest. What turns while it is on stops anywhere, and eyes may blink at any time."""

    def __init__(self, first):
        self.ways, self.restless = [first], set()

    def unlike(self, end, other):
        turning = {path for looks, _ in self.ways for path, look in looks.items() if look == MOVES}
        return {path for path in changed(end[0], other[0]) - self.restless
                if path not in turning or not has_turned(end[0].get(path), other[0].get(path))}

    def knows(self, end):
        return any(end[1] == other[1] and not self.unlike(end, other) for other in self.ways)

    def difference(self, end):
        """From the way that is most like it."""
        nearest = min(self.ways, key=lambda other: len(self.unlike(end, other)) + len(end[1] ^ other[1]))
        return f'{sorted(self.unlike(end, nearest))}, heard {sorted(end[1])} and not {sorted(nearest[1])}'


class Walk(Play):
    def enter(self, room):
        self.room = room
        self.do(f'room {room} 0', 'step 150')

    def prop(self, path):
        """The whole thing to which it belongs."""
        parts = path.split('/')
        last = next((number for number, part in enumerate(parts[1:], 1) if part not in ROOM_PARTS), len(parts) - 1)
        return '/'.join(parts[:last + 1])

    def look_at(self, prop):
        """What one sees of it, and hears in the room. What is put away lies far outside the world."""
        carried = tuple(thing['path'] + '/' for thing in self.things(self.room) if thing['carried'])
        looks = {each['path']: each if each['picture'] else MOVES for each in self.do(f'pictures {self.room}')
                 if (each['path'] + '/').startswith(prop + '/') and not (each['path'] + '/').startswith(carried) and each['from'][0] > 0}
        return looks, {voice['clip'] for voice in self.do('sounds heard') if voice['loop']}

    def rest(self, prop):
        """How it is when it has come to rest, or what goes on moving."""
        before = self.look_at(prop)
        for _ in range(0, LONGEST, sum(WAITS)):
            seen = [before]
            for frames in WAITS:
                self.do(f'step {frames}')
                seen.append(self.look_at(prop))
            now = seen[-1]
            moving = set.union(*(changed(one[0], other[0]) for one, other in zip(seen, seen[1:])))
            if not moving and before[1] == now[1]:
                break
            before = now
        return {path: MOVES if path in moving else look for path, look in now[0].items()}, now[1]

    def seldom_moving(self, prop):
        """Eyes that blink, and what rests between two shows."""
        looks = []
        for _ in range(LOOKS):
            looks.append(self.look_at(prop)[0])
            self.do(f'step {sum(WAITS)}')
        ways = [changed(*pair) for pair in zip(looks, looks[1:])]
        return set.union(*ways) - set.intersection(*ways)

    def tap_again(self, path, times, gap):
        """False: it has gone, or takes no finger now."""
        for number in range(times):
            spots = [thing['at'] for thing in self.things(self.room) if thing['path'] == path and thing['at']]
            if not spots and number == 0:
                return False
            if spots:
                self.at = spots[0]
            self.tap([self.at])
            self.do(f'step {gap}')
        return self.do('room')['room'] == self.room

    def faults(self, path):
        prop = self.prop(path)
        ends = Ends(self.rest(prop))
        for _ in range(SLOWLY):
            if not self.tap_again(path, 1, 1):
                return
            ends.ways.append(self.rest(prop))
        for gap, times in itertools.product(GAPS, (2, 3)):
            if not self.tap_again(path, times, gap):
                return
            end = self.rest(prop)
            if ends.knows(end):
                continue
            self.do(f'step {LONGEST}')         # it may rest between two shows
            ends.restless |= self.seldom_moving(prop)
            end = self.rest(prop)
            for _ in range(AT_MOST):
                if ends.knows(end) or not self.tap_again(path, 1, 1):
                    break
                self.do(f'step {LONGEST}')
                ends.ways.append(self.rest(prop))
            if not ends.knows(end):
                yield f'{path}, tapped {times} times with {gap} frames between, never ends so after slow taps: {ends.difference(end)}'
                return


def faults(room, half):
    found = []
    with tempfile.TemporaryDirectory(prefix='quick-') as root:
        play = Walk(PROGRAM, SCENE, root)
        play.enter(room)
        waiting = [thing for thing in play.props(room) if not thing['carried'] and not USED_UP.search(thing['path'])
                   and not any(part in thing['path'] + '/' for part in (*ANEW, *OTHERS))][half::2]
        tapped = 0
        for place in SCREENS:
            is_near = play.look(room, place)
            for thing in [thing for thing in waiting if is_near(thing['at'])]:
                waiting.remove(thing)
                play.look(room, place)
                tapped += 1
                found += [f'{room}: {fault}' for fault in play.faults(thing['path'])]
        play.stop()
    print(f'{room}: {tapped} things tapped', flush=True)
    return found + play.problems


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    tell_faults_of_ways(PROGRAM, SCENE, faults, (0, 1))
