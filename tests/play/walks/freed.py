#!/usr/bin/env python3
"""What a child has given stays hers when a free day ends: freed.py GAME [END...]

All that the attic keeps under lock is free for a day. Its dolls and its pet are given whatever they take: clothes, something
for each hand, an animal, a packed bag, and a toy that was locked itself. Then the day ends, in each of ENDS on fresh files.
Afterwards all of it is there once, and a finger gets it. The dolls wait on the shelf, with nothing but their own. The chests
that are shut again give their treasures once more. And a film frees a doll anew, wherever she waits for it.
"""
import glob
import json
import os
import shutil
import struct
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from datetime import datetime

import rooms
from run import Failed

DAY_ENDS, NEXT_DAY = datetime(2029, 6, 2, 9), '2029-06-02 10:00'
LOOK = 700                                     # frames, after which the game has looked for days that are over
LANDING, CLIMB, FLIGHT = 500, 700, 300
FILM = 600
BASKET, BAG = (77.6, 3), 'Gondola/Bag/'       # which is at each place's balloon
LEAST = 0.02                                   # square units that take a finger
# To whom, where, and what, which may lie anywhere in the house.
GIFTS = {
    'Kit': {'Outfit': 'PrincessDress', 'Shoes': 'ClownShoes', 'LeftGlove': 'Mittens', 'Glasses': 'HeartGlasses', 'Neck': 'Pearls', 'Hat': 'Tiara',
            'Accessory': 'Rucksack', 'LeftHand': 'Flag', 'RightHand': 'Nibble'},
    'Boo': {'Hat': 'BunnyEars', 'Neck': 'Kerchief', 'LeftHand': 'BedtimeBear', 'RightHand': 'ToyBalloon'},
    'GoldenBunny': {'Hat': 'PetCrown', 'Neck': 'PetBellCollar'}}
LOCKED = 'ToyBalloon', 'PetCrown'               # of these a finger gets the lock
CHESTS = {'RedChest': 'MusicBox', 'BlueChest': 'Kite', 'VioletChest': 'Boo'}
OWN = 'Boo/Look/Sprites/Outfit/GhostSheet'     # he was built with it
PACKED = 'PirateHat'                           # in the rucksack


class Day(rooms.Play):
    def __init__(self, program, root):
        self.program, self.scene, self.root, self.options, self.problems = program, 'Home', root, (), []
        ticks = (DAY_ENDS - datetime(1, 1, 1)).total_seconds() * 10**7
        rooms.open_locks(root, struct.pack('<Q', int(ticks) | 1 << 63))
        self.start()
        self.do('room Attic 1', 'step 60')
        self.given, self.faults = {}, []

    def get(self, thing, component=''):
        return self.do(f'get {json.dumps(thing)} {component}')

    def put(self, thing, x):
        """On the floor there, from wherever it lies. Its home stays the same."""
        home = {field: self.get(thing, f'ZDDraggableObject {field}') for field in ('startXPos', 'startYPos', 'startSocket')}
        holder = json.dumps(self.get(thing)['path'].rpartition('/')[0])
        if self.game.ask(f'get {holder} ZDSocket')['ok']:
            self.do(f'call {holder} ZDSocket DiscardAll', 'step 30')
        self.do(f'set {thing} ZDDraggableObject startXPos {x}', f'set {thing} ZDDraggableObject startYPos 0.4',
                f'call {thing} ZDDraggableObject ResetToInitialPosition false')
        self.do(*(f'set {thing} ZDDraggableObject {field} {value}' for field, value in home.items()), 'step 60')

    def give(self, thing, who, place):
        """By finger, from the floor beside them."""
        self.put(thing, self.get(who)['position'][0] + 2)
        self.do(f'carry {thing} to {place}')

    def give_all(self):
        self.put('Rucksack', self.get('Kit')['position'][0] - 4)
        self.do('tap Rucksack', 'step 60')     # it opens
        self.give(PACKED, 'Rucksack', 'Rucksack/Look/Sprites/Open/Clothes')
        self.do('tap Rucksack', 'step 60')
        for who, gifts in GIFTS.items():
            self.do(f'room Attic {0.3 if who == "Boo" else 1}', 'step 60')
            for place, thing in gifts.items():
                self.give(thing, who, f'{who}/Look/Sprites/{place}')
        for who, gifts in GIFTS.items():
            for thing in gifts.values():
                path = self.get(thing)['path']
                if f'/{who}/' not in path:
                    self.faults.append(f'{who} has not taken {thing}: {path}')
        self.given = {thing: self.get(thing, 'ZDIdentifier ID') for thing in [PACKED, *(thing for gifts in GIFTS.values() for thing in gifts.values())]}

    def begin_next_day(self):
        self.do(f'set Device Device date {json.dumps(NEXT_DAY)}', f'step {LOOK}')

    def go(self, scene):
        self.do('pause', 'resume', 'settle', f'scene {scene}', 'settle', 'step 100')

    def restart(self):
        self.do('pause')
        self.stop()
        self.start()

    def take(self, doll, room, x, y):
        """Off the floor or the shelf, into that room."""
        self.do('take %s %s' % tuple(self.do(f'reach {doll}')['at'] or self.game.place(doll)), f'room {room} 1', f'step {LANDING}', f'bring {x} {y}', 'release', 'step 200')

    # ---- afterwards

    def copies(self, thing):
        """The paths of that very thing, wherever it is in this location."""
        paths = [each['path'] for each in self.named(thing) if 'ZDIdentifier' in self.get(each['path'])['components']]
        return [path for path in paths if self.get(path, 'ZDIdentifier ID') == self.given[thing]]

    def free(self, path):
        """How much of it a finger gets, from anywhere in its room."""
        free = 0
        for place in rooms.SCREENS:
            self.look(path.split('/')[0], place)
            reach = self.do(f'reach {path}{"/Lock" if path.endswith(LOCKED) else ""}')
            free = max(free, reach['free'] or reach['movable'] and LEAST)
        return free

    def look_for_dolls(self):
        if not self.game.ask(f'get {OWN}')['ok']:
            self.faults.append(f'{OWN} is gone')
        self.faults += [f'{doll} is locked, and at large: {self.get(doll)["path"]}' for doll in ('Kit', 'Boo')
                        if not self.do(f'call {doll} ZDECharacterController OwnedByMenu')]

    def look_after(self, *scenes):
        found = {thing: set() for thing in self.given}
        for scene in scenes:
            self.go(scene)
            for thing in self.given:
                for path in self.copies(thing):
                    found[thing].add(path if BAG in path else f'{scene}: {path}')
                    if '/Saved/' not in path or any(f'/{who}/' in path for who in GIFTS) or self.free(path) < LEAST:
                        self.faults.append(f'{thing} is in no finger\'s reach, in {scene}: {path}')
            self.look_for_dolls()
        self.faults += [f'{thing} is there {len(paths)} times: {paths}' for thing, paths in found.items() if len(paths) != 1]

    def watch_film(self):
        self.do(f'room {self.rooms()[-1]} 0.5', 'step 60', 'tap DollsButton', 'step 60', 'tap Groups/Girls', 'step 120', 'tap Kit/Lock', f'step {FILM}')
        if not self.get('Kit/Lock', 'UnlockCharacterAds isUnlocked'):
            self.faults.append('Kit stays locked after a film')


# ---- how the day ends

def home(day):
    """Everybody stands in view, or just outside. Who is locked takes nothing more, and each chest gives its treasure anew."""
    day.begin_next_day()
    day.look_after('Home')
    day.do('room Attic 1', 'step 60')
    day.give('PetBellCollar', 'GoldenBunny', 'GoldenBunny/Look/Sprites/Neck')
    if 'GoldenBunny' in day.get('PetBellCollar')['path']:
        day.faults.append('GoldenBunny takes the collar although it is locked')
    day.do('room Attic 0', 'step 60', *(f'tap {chest}' for chest in CHESTS), 'step 200')
    day.faults += [f'{treasure} does not come out of {chest}: {day.get(treasure)}' for chest, treasure in CHESTS.items()
                   if day.free(day.get(treasure)['path']) < LEAST]


def seated(day):
    """Nobody looks."""
    day.take('Kit', 'Attic', *day.get('Armchair/Seat')['position'][:2])
    day.do('room Living 0.5', 'step 120')
    day.begin_next_day()
    day.look_after('Home')


def shelved(day):
    """Put there by a finger, before the last start of the game."""
    day.do('tap DollsButton', 'step 60')
    day.take('Kit', 'Attic', day.do('room')['camera'][0], -0.6)
    day.restart()
    day.begin_next_day()
    day.look_after('Home')


def paused(day):
    day.do('pause', f'set Device Device date {json.dumps(NEXT_DAY)}', 'resume', 'settle', f'step {LOOK}')
    day.look_after('Home')


def visiting(day):
    """Where all are only visitors. The game has ended on the way."""
    day.restart()
    day.go('2_Village')
    day.begin_next_day()
    day.look_after('Home')


def abroad(day):
    """In the hands of who plays there."""
    day.go('2_Village')
    day.do('room Salon 1', 'step 60', 'tap DollsButton', 'step 60', 'tap Groups/Girls', 'step 90')
    day.take('Kit', 'Salon', day.do('room')['camera'][0], 2)
    day.do('tap DollsButton', 'step 60')
    day.begin_next_day()
    day.look_after('Home', '2_Village')
    day.go('Home')


def boarding(day):
    day.take('Kit', 'GPS', *BASKET)
    day.begin_next_day()
    day.look_after('Home')


def flying(day):
    """Between two places."""
    day.take('Kit', 'GPS', *BASKET)
    day.do('tap Body/TakeOff', f'step {CLIMB}', 'tap World/Village', f'set Device Device date {json.dumps(NEXT_DAY)}', f'step {FLIGHT}', 'settle',
           f'step {LOOK}')
    day.look_after('Home', '2_Village')


def phone(day):
    """A second device gets the child's slot, but not the rooms nor what a film has opened here."""
    day.take('Kit', 'Attic', *day.get('Armchair/Seat')['position'][:2])
    day.do('pause')
    day.stop()
    for folder in glob.glob(os.path.join(day.root, '**', 'UnlockTagsBehaviour'), recursive=True) + glob.glob(os.path.join(day.root, 'shared', 'v4*')):
        shutil.rmtree(folder)
    day.start()
    day.do('step 200')
    day.look_for_dolls()


ENDS = {end.__name__: end for end in (home, seated, shelved, paused, visiting, abroad, boarding, flying, phone)}


def faults(program, end):
    with tempfile.TemporaryDirectory(prefix='freed-') as root:
        day = Day(program, root)
        try:
            day.give_all()
            ENDS[end](day)
            day.watch_film()
            day.stop()
        except Failed as failure:
            day.game.process.kill()
            day.faults.append(str(failure))
        print(f'{end}: {len(day.given)} things given', *day.faults, *day.problems, sep='\n', flush=True)
        return day.faults + day.problems


def main():
    program, *ends = sys.argv[1:]
    with ThreadPoolExecutor(3) as pool:
        found = sum(pool.map(lambda end: faults(os.path.abspath(program), end), ends or ENDS), [])
    sys.exit(1 if found else 0)


if __name__ == '__main__':
    main()
