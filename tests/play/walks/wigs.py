#!/usr/bin/env python3
"""A wig is seen on whatever head it is put, or lies beside it: wigs.py GAME

A boy wears nothing on his head, and then each hat and mask that there is. Each wig is let go on his head. He wears it where
one sees it; one that his hat or mask would hide he doesn't take.
"""
import glob
import os
import re
import sys
import tempfile

import giving
from rooms import HERE, add_things

CONTENT = os.path.join(HERE, '../../content')
WORN = {'ZDEHat': 'Hat', 'ZDEMask': 'Mask', 'ZDEWig': 'Wig'}     # and the boy's place for it
BASES = 'WornHat', 'WornMask', 'WornWig'
BOY, AWAY = 'Child/Look/Sprites', 80
LEAST = 25                                     # hats, masks and wigs


def wearables():
    """The blueprints of all that is worn on the head, and where."""
    texts, found = {}, {}
    for path in glob.glob(f'{CONTENT}/**/*.json', recursive=True):
        with open(path) as file:
            texts[os.path.basename(path).removesuffix('.json')] = file.read()
    for thing in texts:
        base = thing
        while base in texts and not (kind := re.search('"type": "(ZDEHat|ZDEMask|ZDEWig)"', texts[base])):
            above = re.search('"blueprint": "([A-Za-z]+)"', texts[base])
            base = above and above[1]
        if base and thing not in BASES and (thing == base or re.search('"(picture|drawing)"', texts[thing])):   # else there is nothing to see of it
            found[thing] = WORN[kind[1]]
    return found


class Walk(giving.Walk):
    def put_on(self, thing, place):
        """Its pivot comes to the place."""
        self.put(thing, 61, 0.3)
        self.do('step 30')
        x, y = self.do(f'reach {thing}')['at']
        self.do(f'touch 0 down world {x} {y}', 'step 3', f'touch 0 move world {x} {y + 0.6}', 'step 12')
        goal, held = (self.do(f'get {each}')['position'] for each in (place, thing))
        x, y = x + goal[0] - held[0], y + 0.6 + goal[1] - held[1]
        self.do(f'touch 0 move world {x} {y}', 'step 12', f'touch 0 up world {x} {y}', 'step 60')
        return f'{place}/' in self.path(thing)

    def faults(self, wigs, headwear=None, place=''):
        if headwear and not self.put_on(headwear, f'{BOY}/{place}'):
            yield f'{headwear} is not worn'
        for wig in wigs:
            is_worn = self.put_on(wig, f'{BOY}/Wig')
            if not headwear and not is_worn:
                yield f'{wig} is not worn'
            if not self.do(f'reach {wig}')['seen']:
                yield f'{wig} on {headwear}: one sees nothing of it in {self.path(wig)}'
            self.do(f'call {BOY}/Wig ZDSocket DiscardAll')
            self.put(wig, AWAY, 0.3)
        if headwear:
            self.do(f'call {BOY}/{place} ZDSocket DiscardAll')
            self.put(headwear, AWAY, 0.3)


def faults(program):
    with tempfile.TemporaryDirectory(prefix='wigs-') as root:
        things = {f'Given{each}': place for each, place in wearables().items()}
        add_things('GivingStage', root, *({'blueprint': each.removeprefix('Given'), 'name': each, 'position': [AWAY, 0.3]} for each in things))
        walk = Walk(program, 'GivingStage', root, ['--more-content', root])
        walk.do('room Giving 0', 'step 60')
        wigs = [each for each, place in things.items() if place == 'Wig']
        yield from walk.faults(wigs)
        for each, place in things.items():
            if place != 'Wig':
                yield from walk.faults(wigs, each, place)
        walk.stop()
        yield from walk.problems
        if len(things) < LEAST:
            yield f'only {len(things)} things are worn on a head'


if __name__ == '__main__':
    found = list(faults(os.path.abspath(sys.argv[1])))
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
