#!/usr/bin/env python3
"""Months of play on one save folder: months.py GAME [--days 300] [--seed 1]

Each day is a session of its own. A child plays in two rooms of some place: carries things about, brings them to whoever
takes them, and often lets go at the edge of the screen, where the room slides on to its end. Now and then somebody comes
from another place, off the shelf. After the last day
- whatever lies in a room can be seen and taken, or what it lies behind can be opened or carried aside,
- the dolls are still in the rooms,
- and nothing is missing; of what is made anew where a child keeps it there are a few dozen at most, and not twice as many
  things in all.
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
from run import BARE_LEG, Failed, Game

PLACES = 'Home', '1_Castle', '2_Village', '3_Wizard', '4_Fairy'
SIZE = 480, 270
GESTURES = 12
LEAST = 0.03                                   # square units: so much of a thing takes a finger
MOST_IN_A_ROOM = 24                            # of a kind: what is more goes home when a game begins


class Day:
    """A session, so many days after the first one."""

    def __init__(self, program, root, number, scene, *options):
        date = datetime.datetime(2030, 1, 1, 12) + datetime.timedelta(days=number)
        with open(os.path.join(root, 'device.json'), 'w') as file:
            json.dump({'screen': SIZE, 'safeArea': [0, 0, *SIZE], 'date': f'{date:%Y-%m-%d %H:%M}'}, file)
        self.game = Game(program, root, ['--skip-splash', '--scene', scene, '--device', file.name, *options])
        self.ask = self.game.ask
        self.do('settle', 'step 10', f'seed {number}')
        self.ask('set CurrentDay ScriptableIntValue _value 7')          # no daily reward over the room

    def do(self, *lines):
        return self.game.do(*lines)

    def end(self):
        problems = [line['text'] for line in self.do('problems') if not line['text'].startswith(BARE_LEG)]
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
        if self.chance.random() < 0.3:
            self.fetch(day, room)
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

    def fetch(self, day, room):
        """Somebody, with all that they wear and hold."""
        day.do(f'room {room} {self.chance.random():.2f}', 'step 5')
        if not day.do('get DollsButton')['screen']:        # a game fills the screen
            return
        for _ in range(2):                     # after the last visit the first tap only closes the shelf
            day.do('tap DollsButton', 'step 90')
            groups = [each['path'] for each in day.do('find InRooms/Groups/') if each['path'].split('/')[-2] == 'Groups' and each['screen']]
            if groups:
                break
        else:
            day.do('back', 'step 60')          # gifts lay over the room
            return
        day.do(f'tap {self.chance.choice(groups)}', 'step 90')
        waiting = day.in_view([each for each in day.do('touchables') if each['path'].rpartition('/')[0].endswith('Shelf/objects')])
        if waiting:
            start = self.chance.choice(waiting)[1]
            self.drag(day, start, [start[0], SIZE[1] / 2], 15)
        day.do('call Shelf BottomMenu HideMenu false', 'step 90')

    def carry(self, day, room, thing, start):
        where, wait = self.chance.random(), 15
        goal = [self.chance.uniform(10, SIZE[0] - 10), self.chance.uniform(10, SIZE[1] - 40)]
        if where < 0.3:
            goal, wait = [self.chance.choice([3, SIZE[0] - 3]), self.chance.uniform(15, 200)], 90
        elif where < 0.65:
            takers = day.in_view([each for each in day.do(f'receivers {room}') if thing['path'] in each['fits']])
            goal = self.chance.choice(takers)[1] if takers else goal
        self.drag(day, start, goal, wait)

    @staticmethod
    def drag(day, start, goal, wait):
        day.touch('down', start)
        day.do('step 18')
        for step in range(1, 11):
            day.touch('move', [a + (b - a) * step / 10 for a, b in zip(start, goal)])
        day.do(f'step {wait}')
        day.touch('up', goal)
        day.do('step 60')


def carried(day, room=''):
    """All that fingers carry there, each with a path that is its own."""
    things = [thing for thing in day.do(f'touchables {room}') if thing['carried']]
    paths, seen = Counter(thing['path'] for thing in things), Counter()
    for thing in things:
        path = thing['path']
        seen[path] += 1
        thing['path'] += f'#{seen[path]}' * (paths[path] > 1)
    return things


class World:
    """All that can be carried, and what of it nobody sees or reaches."""

    def __init__(self, program, root, number):
        self.things, self.dolls, self.hidden, self.lying = Counter(), set(), [], 0
        shelf = {}
        for scene in PLACES:
            day = Day(program, root, number, scene)
            rooms = day.rooms()
            for thing in carried(day):         # at once: the dolls in rooms that nobody looks at are soon put away
                if thing['path'].split('/')[0] not in rooms:
                    shelf[thing['path'].removeprefix('GameManager/')] = name(thing)
                    continue
                self.things[name(thing)] += 1
                if 'ZDECharacterController' in day.do(f'get "{thing["path"]}"')['components']:
                    self.dolls.add(name(thing))
            for room in rooms:
                self.look(day, room)
            day.end()
        # Whoever is in one place waits on the shelf of all others, too.
        self.things.update(thing for path, thing in shelf.items() if path.split('/')[0] not in self.dolls)

    def look(self, day, room):
        day.do(f'room {room} 0.5', 'step 60')
        limits = next(each for each in day.do('get ZDGeneralGameManager ZDGeneralGameManager rooms') if each['RoomName'] == room)
        width = limits['rightLimit'] - limits['leftLimit'] - 17.8
        for thing in carried(day, room):
            path, at = thing['path'], thing['at']
            if not at or not 0 < at[1] < 10 or '/Look/' in path:     # in a store, on another page, worn or held
                continue
            lies = path.rpartition('/')[0].endswith(('/Saved/Floor', '/Saved/FloorLine'))
            self.lying += lies
            place = (at[0] - limits['leftLimit'] - 8.9) / width if width > 0 else 0.5
            reach = day.do(f'room {room} {min(max(place, 0), 1):.3f}', 'step 1', f'reach {path}')
            if reach['free'] < LEAST and not reach['movable']:      # a tap opens what may be shut before it
                spot = '%s %s' % tuple(at[:2])
                reach = day.do(f'touch 0 down world {spot}', 'step 4', f'touch 0 up world {spot}', 'step 60', f'reach {path}')
            cover = day.do(f'get "{reach["behind"]}#1"')['components'] if reach['behind'] else []
            if 'ZDECurtainSliding' in cover:
                continue                       # a finger slides it aside
            is_buried = lies and reach['seen'] < LEAST and 'ZDECharacterController' not in cover       # who is lifted shows it
            if is_buried or (reach['free'] < LEAST and not reach['movable']):
                self.hidden.append((reach['behind'], f'{path} at {at}: seen {reach["seen"]}, free {reach["free"]}, behind {reach["behind"]}'))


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
    print(f'{sum(first.things.values())} things at first, {first.lying} of them on the floors; '
          f'{sum(last.things.values())} and {last.lying} after {wanted.days} days')
    doors = {cover for cover, _ in first.hidden}   # and curtains, and ice
    wrong = [what for cover, what in last.hidden if cover not in doors] + [f'{doll} is in no room' for doll in first.dolls - last.dolls]
    for thing in first.things | last.things:
        before, now = first.things[thing], last.things[thing]
        most = before + MOST_IN_A_ROOM * len(PLACES)
        if not before <= now <= most:
            wrong.append(f'{thing}: {before} at first, now {now}')
    if sum(last.things.values()) > 2 * sum(first.things.values()):
        wrong.append('the world fills up')
    if wrong:
        sys.exit('\n'.join(wrong))


if __name__ == '__main__':
    main()
