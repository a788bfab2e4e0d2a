#!/usr/bin/env python3
"""Months of play on one save folder: months.py GAME [--days 300] [--seed 1]

Each day is a session of its own. A child plays in two rooms of some place: carries things about, brings them to whoever
takes them, and often lets go at the edge of the screen, where the room slides on to its end. After the last day
- whatever lies about can be seen and taken,
- the dolls are still in the rooms,
- and the world holds as many things as on the first day, but for what stores hand out.
"""
import argparse
import datetime
import json
import os
import random
import sys
import tempfile
from collections import Counter

from rooms import name, open_locks
from run import Failed, Game

PLACES = 'Home', '1_Castle', '2_Village', '3_Wizard', '4_Fairy'
SIZE = 480, 270
GESTURES = 12
LEAST = 0.03                                   # square units: so much of a thing takes a finger


class Day:
    """A session, so many days after the first one."""

    def __init__(self, program, root, number, scene):
        date = datetime.datetime(2030, 1, 1, 12) + datetime.timedelta(days=number)
        with open(os.path.join(root, 'device.json'), 'w') as file:
            json.dump({'screen': SIZE, 'safeArea': [0, 0, *SIZE], 'date': f'{date:%Y-%m-%d %H:%M}'}, file)
        self.game = Game(program, root, ['--skip-splash', '--scene', scene, '--device', file.name])
        self.ask = self.game.ask
        self.do('settle', 'step 10', f'seed {number}')
        self.ask('set CurrentDay ScriptableIntValue _value 7')          # no daily reward over the room

    def do(self, *lines):
        return self.game.do(*lines)

    def end(self):
        problems = [line['text'] for line in self.do('problems')]
        self.game.quit()
        if problems:
            raise Failed('logged: ' + '\n    '.join(problems))

    def rooms(self):
        return [thing['path'].split('/')[0] for thing in self.do('find /Saved') if thing['path'].split('/')[1:] == ['Saved']]

    def touch(self, action, spot):
        self.do(f'touch 0 {action} {spot[0]:.0f} {spot[1]:.0f}', 'step 1')

    def in_view(self, things):
        """With the pixel where a finger touches each."""
        view = self.do('room')
        spots = [[((thing['at'][i] - view['camera'][i]) / view['size'][i] + 0.5) * view['screen'][i + 2] for i in (0, 1)]
                 for thing in things if thing['at']]
        return [(thing, spot) for thing, spot in zip((thing for thing in things if thing['at']), spots)
                if all(5 < spot[i] < SIZE[i] - 5 for i in (0, 1))]


class Child:
    def __init__(self, seed):
        self.chance = random.Random(seed)

    def play(self, day, room):
        for _ in range(GESTURES):
            if day.do('room')['room'] != room:
                day.do(f'room {room} {self.chance.random():.2f}', 'step 5')
            seen = day.in_view(day.do(f'touchables {room}'))
            carried = [each for each in seen if each[0]['carried']]
            if carried and self.chance.random() < 0.75:
                self.carry(day, room, *self.chance.choice(carried))
            elif seen:
                spot = self.chance.choice(seen)[1]
                day.touch('down', spot)
                day.do('step 4')
                day.touch('up', spot)
                day.do('step 40')

    def carry(self, day, room, thing, start):
        where, wait = self.chance.random(), 15
        goal = [self.chance.uniform(10, SIZE[0] - 10), self.chance.uniform(10, SIZE[1] - 40)]
        if where < 0.3:
            goal, wait = [self.chance.choice([3, SIZE[0] - 3]), self.chance.uniform(15, 200)], 90
        elif where < 0.65:
            takers = day.in_view([each for each in day.do(f'receivers {room}') if thing['path'] in each['fits']])
            goal = self.chance.choice(takers)[1] if takers else goal
        day.touch('down', start)
        day.do('step 18')
        for step in range(1, 11):
            day.touch('move', [a + (b - a) * step / 10 for a, b in zip(start, goal)])
        day.do(f'step {wait}')
        day.touch('up', goal)
        day.do('step 60')


class World:
    """All that can be carried, and what of it lies about where nobody sees or reaches it."""

    def __init__(self, program, root, number):
        self.things, self.dolls, self.stored, self.lost, self.lying = Counter(), set(), set(), [], 0
        for scene in PLACES:
            day = Day(program, root, number, scene)
            for room in day.rooms():
                self.look(day, room)
            day.end()

    def look(self, day, room):
        things = [thing for thing in day.do(f'touchables {room}') if thing['carried'] and '/Saved/' in thing['path']]
        self.things.update(map(name, things))
        self.stored.update(name(thing) for thing in things if not thing['at'])      # asleep in a store, or worn under something
        paths, seen = Counter(thing['path'] for thing in things), Counter()
        for thing in things:
            path = thing['path']
            seen[path] += 1
            thing['name'] = path + f'#{seen[path]}' * (paths[path] > 1)
            if 'ZDECharacterController' in day.do(f'get "{thing["name"]}"')['components']:
                self.dolls.add(name(thing))
        limits = next(each for each in day.do('get ZDGeneralGameManager ZDGeneralGameManager rooms') if each['RoomName'] == room)
        width = limits['rightLimit'] - limits['leftLimit'] - 17.8
        for thing in things:
            if thing['at'] and thing['path'].rpartition('/')[0].endswith(('/Saved/Floor', '/Saved/FloorLine')):
                self.lying += 1
                place = (thing['at'][0] - limits['leftLimit'] - 8.9) / width if width > 0 else 0.5
                reach = day.do(f'room {room} {min(max(place, 0), 1):.3f}', 'step 1', f'reach {thing["name"]}')
                if reach['seen'] < LEAST or (reach['free'] < LEAST and not reach['movable']):
                    self.lost.append(f'{thing["name"]} at {thing["at"]}: seen {reach["seen"]}, free {reach["free"]}, behind {reach["behind"]}')


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('--days', type=int, default=300)
    parser.add_argument('--seed', type=int, default=1)
    wanted = parser.parse_args()
    child = Child(wanted.seed)
    with tempfile.TemporaryDirectory(prefix='months-') as root:
        open_locks(root)
        first = World(wanted.game, root, 0)
        for number in range(1, wanted.days + 1):
            day = Day(wanted.game, root, number, child.chance.choice(PLACES))
            for room in child.chance.sample([room for room in day.rooms() if room not in ('MainMenu', 'GPS')], 2):
                child.play(day, room)
            day.end()
        last = World(wanted.game, root, wanted.days + 1)
    print(f'{first.lying} things lay about at first, {last.lying} after {wanted.days} days')
    wrong = last.lost + [f'{doll} is gone' for doll in first.dolls - last.dolls]
    for thing in first.things | last.things:
        if first.things[thing] != last.things[thing] and thing not in first.stored:
            wrong.append(f'{thing}: {first.things[thing]} at first, now {last.things[thing]}')
    if wrong:
        sys.exit('\n'.join(wrong))


if __name__ == '__main__':
    main()
