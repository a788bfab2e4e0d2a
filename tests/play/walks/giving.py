#!/usr/bin/env python3
"""Who holds a pet leaves it what is meant for it: giving.py GAME

Dolls hold all kinds of pets. Whatever a pet can wear is let go at five spots where one sees the pet. It is worn where a
copy has shown it, or else falls past head or feet that have no use for it. It never comes into the hand, and the pet stays
there. A thermometer that is let go on a mouth stays in it. Two fingers fill both hands of anybody at once, and dress a pet.
"""
import itertools
import os
import sys
import tempfile

from rooms import Play, name

HOLDERS = 'Man', 'Teen', 'Child'               # a baby is too small for pets
PETS = 'Cat', 'Dog', 'Bunny', 'Hamster', 'Bird', 'Lizard', 'Sloth'
WORN = 'PetCoat', 'PetCap', 'PetSunglasses', 'PetBowTie', 'PetWellies'
WORN_AT_LEAST = 400                            # of 525


class Walk(Play):
    worn = 0

    def put(self, thing, x, y, socket=-1):
        """Without a finger: into the socket with that identifier, or else to the ground there."""
        self.do(f'set {thing} ZDDraggableObject startXPos {x}', f'set {thing} ZDDraggableObject startYPos {y}',
                f'set {thing} ZDDraggableObject startSocket {socket}', f'call {thing} ZDDraggableObject ResetToInitialPosition true')

    def path(self, thing):
        return next(each['path'] for each in self.do(f'find {thing}') if name(each) == thing)

    def let_go(self, thing, spot, beside):
        """Answers the object in which it was shown before, if any, and the one in which it is."""
        self.put(thing, beside, 0.3)
        self.do('step 20')
        x, y = self.do(f'reach {thing}')['at']
        self.do(f'touch 0 down world {x} {y}', 'step 20', f'touch 0 move world {spot[0]} {spot[1] + 1}', 'step 2',
                f'touch 0 move world {spot[0]} {spot[1]}', 'step 12')
        shown = [each['path'].rpartition('/')[0] for each in self.do('find (Preview)') if each['path'].endswith('(Preview)')]
        self.do(f'touch 0 up world {spot[0]} {spot[1]}', 'step 60')
        place = self.path(thing).rpartition('/')[0]
        if 'ZDSocket' in self.do(f'get {place}')['components']:
            self.do(f'call {place} ZDSocket Discard "{thing}"')
        return shown, place

    def faults(self, doll, side, pet):
        hand, x = f'{doll}/Look/Sprites/{side}', self.do(f'get {doll}')['position'][0]
        self.do(f'room Giving {min(max((x - 48 - 9) / 18, 0), 1)}', 'step 2')
        self.put(pet, x, 1, self.do(f'get {hand} ZDIdentifier ID'))
        self.do('step 60')
        for thing in WORN:
            reach = self.do(f'reach {pet}')
            for spot in [reach['at'], *reach['ends']]:
                shown, place = self.let_go(thing, spot, x + 2.5)
                self.worn += f'/{pet}/' in place
                if shown and shown != [place] or place.endswith('Hand'):
                    yield f'{thing} on {pet} in {hand} at {spot}: shown in {shown}, it is in {place}'
                if hand not in self.path(pet):
                    yield f'{thing} on {pet} in {hand} at {spot}: {pet} is in {self.path(pet)}'
                    self.put(pet, x, 1, self.do(f'get {hand} ZDIdentifier ID'))
                    self.do('step 60')
            self.put(thing, 70, 0.3)
        self.do(f'call {hand} ZDSocket DiscardAll')
        self.put(pet, 72, 0.3)

    def at_once(self, someone, ways):
        """Two fingers bring two things to two places of the same body, and lift together."""
        x = self.do(f'get {someone}')['position'][0]
        self.do(f'room Giving {min(max((x - 48 - 9) / 18, 0), 1)}')
        for thing, aside in zip(ways, (-2.5, 2.5)):
            self.put(thing, x + aside, 0.3)
        self.do('step 40')
        grips = [self.do(f'reach {thing}')['at'] for thing in ways]
        goals = [self.do(f'get {someone}/Look/Sprites/{place}')['position'][:2] for place in ways.values()]
        self.touch('down', grips)
        for part in 0.2, 0.6, 1:
            self.touch('move', [[a + (b - a) * part for a, b in zip(*way)] for way in zip(grips, goals)])
            self.do('step 10')
        self.touch('up', goals)
        self.do('step 60')
        for thing, place in ways.items():
            if f'{someone}/Look/Sprites/{place}/' not in self.path(thing):
                yield f'{" and ".join(ways)}, brought to {someone} at once: {thing} is in {self.path(thing)}'
            self.do(f'call {someone}/Look/Sprites/{place} ZDSocket DiscardAll')
            self.put(thing, 82, 0.3)

    def thermometer(self, doll):
        x = self.do(f'get {doll}')['position'][0]
        self.do(f'room Giving {min(max((x - 48 - 9) / 18, 0), 1)}', 'step 2')
        spot = self.do(f'get {doll}/Look/Sprites/Mouth')['position']
        for aside, up in itertools.product((-0.15, 0, 0.15), (-0.1, 0, 0.1)):
            _, place = self.let_go('Thermometer', (spot[0] + aside, spot[1] + up), x + 2.5)
            if not place.endswith('/Mouth'):
                yield f'Thermometer on the mouth of {doll}, {aside} {up} beside: it is in {place}'
        self.put('Thermometer', 70, 0.3)


def faults(program):
    with tempfile.TemporaryDirectory(prefix='giving-') as root:
        walk = Walk(program, 'GivingStage', root)
        for doll in (*HOLDERS, 'Baby'):
            yield from walk.thermometer(doll)
        for number, pet in enumerate(PETS):
            for doll in HOLDERS:
                yield from walk.faults(doll, ('LeftHand', 'RightHand')[number % 2], pet)
        for doll in (*HOLDERS, 'Baby'):
            yield from walk.at_once(doll, {'Bear': 'RightHand', 'OtherBear': 'LeftHand'})     # as one faces them
        for doll, pet, other in zip(HOLDERS, PETS, PETS[1:]):
            yield from walk.at_once(doll, {pet: 'RightHand', other: 'LeftHand'})
        for pet in PETS:
            walk.put(pet, 66, 0.3)
            walk.do('step 60')
            yield from walk.at_once(pet, {'PetCap': 'Hat', 'PetCoat': 'Outfit'})
            walk.put(pet, 72, 0.3)
        walk.stop()
        yield from walk.problems
        if walk.worn < WORN_AT_LEAST:
            yield f'only {walk.worn} things are worn'


if __name__ == '__main__':
    found = list(faults(os.path.abspath(sys.argv[1])))
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
