#!/usr/bin/env python3
"""A room goes on as it began: lives.py GAME SCENE [alive|often|again] [ROOM...]

  alive  what moves or sounds by itself does so after another room, the shelf of dolls, an ad, a pause, a flight and two restarts
  often  what moves or sounds at the first taps on a thing still does so at the eighth
  again  all that is tapped, carried and given does in a game that was started again what it does in a new one

What is missing is looked for again with other random numbers, and told only if it is missing each time.
"""
import os
import re
import sys
import tempfile
from functools import partial

import compare
from binned import MINUTE
from rooms import USED_UP, Play, tell_faults_of_ways, too_few
from undisturbed import ad

WAYS = 'alive', 'often', 'again'
ADS = os.path.join(os.path.dirname(__file__), '../devices/SmallWithAds.json')
PLACES = 0, 0.5, 1                             # of the camera, which hears only what is near
SECONDS, LONGEST = 30, 300                     # at each place. A visitor may be long in coming
ONCE = '/BatWindow/', '/FortuneBall', '/Drone'  # A bat that was tapped waits for the switch, and the ball is a present. The drone
                                               # is on until something else is touched
FIRST, LATE, TAPS = 2, 8, 25                   # The first answers come again from the eighth tap on. Some go by lot


class Visit(Play):
    """To one room, with random numbers of its own."""

    def __init__(self, room, seed, root):
        self.room, self.seed, self.places = room, seed, list(PLACES)
        super().__init__(PROGRAM, SCENE, root, ['--device', ADS])

    def start(self):
        super().start()
        self.do(f'seed {self.seed}')
        self.enter()

    def enter(self):
        """Dolls that come into view move for a moment, also those who sleep."""
        self.do(f'room {self.room} {self.places[0]}', 'step 180')

    def watch(self, frames):
        seen = self.do(f'watch {frames}')
        sounds = {*seen['sounds'], *(voice['clip'] for voice in self.do('sounds heard'))}
        return {re.sub(r'#\d+', '', path) for path in seen['moved'] if path.startswith(self.room)} | {f'"{sound}"' for sound in sounds}

    def tour(self):
        """Each place, beginning where the camera is: to enter the room anew might wake what sleeps."""
        yield self.places[0]
        for place in self.places[1:]:
            self.do(f'room {self.room} {place}', 'step 180')
            yield place
        self.places.reverse()

    def life(self):
        """By place, what moves and sounds there by itself."""
        return {place: set().union(*(self.watch(60) for _ in range(SECONDS))) for place in self.tour()}

    def missing(self, living):
        """What of it does not, however long one waits."""
        missing = set()
        for place in self.tour():
            awaited = living[place] - missing
            for _ in range(LONGEST):
                if not awaited:
                    break
                awaited -= self.watch(60)
            missing |= awaited
        return missing

    def leave(self):
        other = next(room for room in [*self.rooms(), 'MainMenu'] if room != self.room)
        self.do(f'room {other} 0', 'step 1200')
        self.enter()

    def open_shelf(self):
        if (self.game.ask('get DollsButton').get('result') or {}).get('screen'):
            self.do('tap DollsButton', 'step 120', 'tap DollsButton', 'step 60')

    def fly(self):
        self.do(f'scene {"2_Village" if SCENE == "Home" else "Home"}', 'step 60', f'scene {SCENE}', 'settle', 'step 10')
        self.enter()

    def pause(self):
        """It ends at the title."""
        self.do('pause', 'step 5', 'resume', 'step 60')
        self.enter()

    def restart(self):
        self.do('pause')
        self.stop()
        self.start()


INTERRUPTIONS = {
    'another room': Visit.leave,
    'the shelf': Visit.open_shelf,
    'an ad': lambda visit: ad(visit.game),
    'a pause': Visit.pause,
    'a flight': Visit.fly,
    'a restart': Visit.restart,
    'another restart': Visit.restart,
}


def alive(room, seed):
    """By what has died, after what."""
    with tempfile.TemporaryDirectory(prefix='lives-') as root:
        visit, died = Visit(room, seed, root), {}
        first, then = visit.life(), visit.life()
        for name, interrupt in INTERRUPTIONS.items():
            interrupt(visit)
            living = {place: (first[place] & then[place]) - died.keys() for place in PLACES}
            died |= {each: f'{each} no longer after {name}' for each in visit.missing(living)}
        visit.stop()
    return died | {each: each for each in visit.problems}


def is_sound(sign):
    return sign.startswith('"')


class Taps(compare.Round):
    """On one thing after another. It is tapped where a finger gets it by then."""

    def answer(self, path):
        """What moves or sounds at the next tap; none when it leads away, or a finger gets nothing of it, as of what is behind a door."""
        if not (at := self.touchables().get(path, {}).get('at')):
            return None
        reach = self.do(f'reach {path}')
        if not (at := reach['at'] or reach['behind'] == path.split('#')[0] and at):      # painted on the wall
            return None
        self.do('touch 0 down world %s %s' % tuple(at))
        pressed = self.do('watch 6')
        self.do('touch 0 up')
        lifted = self.do('watch 90')
        self.do('step 60')
        if self.do('room')['room'] != self.room:
            self.do(f'room {self.room} 0', 'step 60')
            return None
        moved = {each for each in pressed['moved'] + lifted['moved'] if each.startswith(path.split('#')[0] + '/')}
        return moved | {f'"{sound}"' for sound in pressed['sounds'] + lifted['sounds']}

    def shown(self):
        return {each['path'] for each in self.do(f'pictures {self.room}')}

    def stopped(self, path):
        """What answered the first taps, and no late one; none when it cannot be tapped so often. Nothing is told of what is used up, as
        a parcel without its wrapping."""
        before = self.shown()
        answers = [self.answer(path) for _ in range(FIRST)]
        if None in answers:
            return None
        first = awaited = set.union(*answers)
        for number in range(FIRST + 1, TAPS):
            if not awaited or (answer := self.answer(path)) is None:
                return set()
            if number < LATE:
                continue
            if number == TAPS - LATE:
                self.do(f'step {MINUTE}')      # what has grown or is empty begins anew
            awaited = awaited - answer
            if any(map(is_sound, first & answer)):     # what is full pours no more, and still says so
                awaited = {sign for sign in awaited if not is_sound(sign)}
        return awaited if not awaited & before - self.shown() else set()

    def is_lasting(self, path):
        return not self.leads_away(path) and not USED_UP.search(path) and not any(part in path for part in ONCE)


def often(room, seed):
    with tempfile.TemporaryDirectory(prefix='lives-') as root:
        play = Taps(PROGRAM, SCENE, room, root, seed)
        play.do(f'room {room} 0', 'step 240')
        things = {path: play.stopped(path) for path, _ in play.round() if play.is_lasting(path)}
        play.stop()
    tapped = sum(stopped is not None for stopped in things.values())
    lacks = too_few(room, tapped, len(things)) if len(things) > 3 else []      # a way into a game may be all
    return {(path, sign): f'{path}: {sign} only at the first taps' for path, stopped in things.items() for sign in stopped or ()} | \
        {each: each for each in (*lacks, *play.problems)}


class New(compare.Round):
    def start(self):
        super().start()
        self.do(f'seed {self.seed}', f'room {self.room} 0', f'step {1200 + 50 * self.seed}')       # the balloon has landed


class StartedAgain(New):
    def __init__(self, *game):
        super().__init__(*game)
        self.do('pause')
        self.stop()
        self.start()


def again(room):
    games = [partial(kind, PROGRAM) for kind in (New, StartedAgain)]
    return [line for way in compare.WAYS for line in compare.compare(games, SCENE, room, way)[0]]


def faults(room, way):
    if way == 'again':
        return again(room)
    find = {'alive': alive, 'often': often}[way]
    found = find(room, 1)
    for seed in compare.SEEDS[1:]:
        if found:
            still = find(room, seed)
            found = {what: line for what, line in found.items() if what in still}
    return [f'{room}: {line}' for line in found.values()]


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    ways = [way for way in WAYS if way in sys.argv]
    sys.argv = [word for word in sys.argv if word not in ways]
    tell_faults_of_ways(PROGRAM, SCENE, faults, ways or WAYS)
