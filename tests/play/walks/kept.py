#!/usr/bin/env python3
"""What a child opened, lit or switched is found as it was left: kept.py GAME SCENE [ROOM...]

In every room each thing that answers a tap is tapped once, the game is closed and started again. What the taps have
changed for good looks as before, and the next tap changes it again. Things are tapped in two rounds, every second one in
each, because many a pair of doors would shut again at the second tap.
"""
import math
import os
import sys
import tempfile

from rooms import SCREENS, Play, tell_faults_of_ways

REST = 900                                     # frames in which every show ends
LEAST = 0.06                                   # units: less is no other place
MOVES = 'moves'                                # in place of a look: flames, or a fan that turns
ANEW = ('MinigameRoom/',                       # a game, which begins anew
        '/Balloon/',                           # is about to fly when it is tapped, and has landed at every start
        '/Centipede', '/Cannon/Barrel',        # have crawled or rolled back
        '/Parrot/', '/Bluebird/', '/Mobile/',  # hop or swing wherever a push brings them
        '/MagicTree/',                         # shakes when it likes
        '/BatWindow/', '/Worm/', '/BabyDragon/',         # go where they like; so a bat may hang before
        'Dungeon/Fixed/LeftLantern/',                    # the lantern
        '/GardenDragon/', '/TreeNest/', '/ButterflyCocoon/',        # the dragon has woken; these two hatch again
        '/Cradle/', '/CradleMobile/', 'Ballroom/Fixed/Bell/',       # swing for a while, and rest at every start
        '/Stereo/', '/FlowerShower/',          # are off at every start, and the first tap switches them on
        '/ParlourFan/', '/Magician/', '/GardenMusicBox/', 'GardenRoom/Fixed/Flower',   # so do these, and the flowers dance to the box
        '/Calendar/', 'Hallway/Fixed/Gallery/', '/Clock/',         # show a day and faces by lot, and what time it is
        '/Blackboard/',                        # is wiped at every start, and the white chalk chosen
        'RuneCircle/Saved/Witch/', 'RuneCircle/Saved/Wizard/', 'RuneCircle/Saved/Elf/')  # hide until they are called


def looks(play, room):
    """All pictures that are shown there, but for those of things that can be carried."""
    carried = tuple(thing['path'] + '/' for thing in play.things(room) if thing['carried'])
    return {each['path']: each if each['picture'] else MOVES for each in play.do(f'pictures {room}')
            if each['from'][1] < 10 and each['to'][1] > 0    # others are parked outside the world
            and not (each['path'] + '/').startswith(carried) and not any(part in each['path'] + '/' for part in ANEW)}


def is_like(one, other):
    if not (one and other) or MOVES in (one, other):
        return one == other
    return all(one[key] == other[key] for key in ('picture', 'color')) and \
        all(math.dist(one[key], other[key]) < LEAST for key in ('from', 'to'))


def changed(before, after):
    return {path for path in before.keys() | after.keys() if not is_like(before.get(path), after.get(path))}


class Round:
    """One way of tapping through a room. What comes and goes by itself is `restless`."""

    def __init__(self, play, room):
        self.play, self.room, self.restless = play, room, set()

    def rest(self):
        """What is far from the camera may sleep, so it looks from everywhere."""
        self.play.do(f'room {self.room} 1', f'step {REST}')
        seen = []
        for place in SCREENS:
            self.play.look(self.room, place)
            for frames in 30, 87, 72:              # in step with nothing that turns, as a barber's pole
                self.play.do(f'step {frames}')
                seen.append(looks(self.play, self.room))
        always = set.intersection(*map(set, seen))
        self.restless |= set.union(*map(set, seen)) - always
        moving = set.union(*map(changed, seen, seen[1:]))
        return {path: MOVES if path in moving else seen[-1][path] for path in always}

    def tap(self, paths):
        """Each where it is by then: some fly about."""
        waiting = list(paths)
        for place in SCREENS:
            is_near = self.play.look(self.room, place)
            for path in list(waiting):
                spots = [thing['at'] for thing in self.play.things(self.room) if thing['path'] == path and thing['at']]
                if not spots or not is_near(spots[0]):
                    continue
                waiting.remove(path)
                self.play.tap(spots[:1])
                self.play.do('step 45')
                if self.play.do('room')['room'] != self.room:
                    self.play.look(self.room, place)


def story(room, half, restarts):
    """How the room looks at first, after the taps, after a restart, and after the same taps once more."""
    with tempfile.TemporaryDirectory(prefix='kept-') as root:
        play = Play(PROGRAM, SCENE, root)
        play.do(f'room {room} 0', 'step 150')
        way = Round(play, room)
        props = [thing['path'] for thing in play.props(room) if not thing['carried']][half::2]
        seen = [way.rest()]
        way.tap(props)
        seen.append(way.rest())
        if restarts:
            play.do('pause')
            play.stop()
            play.start()
        seen.append(way.rest())
        way.tap(props)
        seen.append(way.rest())
        play.stop()
        return seen, way.restless, len(props), play.problems


def faults(room, half):
    (first, left, found, again), restless, taps, problems = story(room, half, restarts=True)
    lasting = changed(first, left) - restless
    lost = lasting & changed(left, found)
    deaf = lasting - lost - changed(found, again)
    if lost or deaf:  # unless they change back by themselves, or only ever answer one tap
        (_, _, usual, twice), moving, _, _ = story(room, half, restarts=False)
        lost -= changed(left, usual) | moving
        deaf &= changed(usual, twice) - moving
    print(f'{room}: {taps} things tapped, {len(lasting)} pictures changed for good', flush=True)
    return [f'{room}, {what}: {sorted(paths)}' for what, paths in (('forgotten', lost), ('needs two taps', deaf)) if paths] + problems


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    tell_faults_of_ways(PROGRAM, SCENE, faults, (0, 1))
