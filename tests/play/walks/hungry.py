#!/usr/bin/env python3
"""Whatever animal a child sees, and no other, eats what is held to it: hungry.py GAME LOCATION [--every N] [ROOM...]

An animal is what is drawn as one, or called so: one that stays put, one that can be carried, and one that only comes out at
a tap. Each has a mouth. A finger holds a carrot to the mouths, and they bite it; let go there in passing, it is eaten up. With
`--every` only each Nth mouth is tried.
"""
import glob
import json
import os
import re

import rooms

CONTENT = os.path.join(rooms.HERE, '../../content')
CARROT = {'blueprint': 'Carrot', 'name': 'HeldCarrot', 'set': {'ZDDraggableObject.canBeDestroyed': False, 'ZDEFoodItem.destroyAfterLastState': False}}
WHOLE = 2                                      # bites left but one
ASIDE = 2
TOYS = 'teddy|toy-horse|sun|moon|snowman|t-rex|sauropod'         # as the drawn ones are called
CALLED = re.compile('(Alligator|Bat|Bear|Bird|Bunny|Butterfly|Cat|Centipede|Chick|Chipmunk|Crab|Dog|Dragon|Duck|Duckling|Fish|Fox|Frog|Gecko|'
                    'Goldfish|Hedgehog|Horse|Lizard|Mouse|Octopus|Owl|Parrot|Penguin|Puppy|Rabbit|Rooster|Snail|Snake|Spider|Squirrel|Swan|'
                    'Turtle|Unicorn|Whale|Worm)s?[0-9]*$')
# What is called so, and is no living animal: where it is, and what it is instead.
LIFELESS = re.compile('|'.join((
    '(MainMenu|MinigameRoom|TravelMap)/.*', '.*/OwlSearch/.*',   # no food comes there
    '.*/(Milk|TerraceMilk|HugosMilk|PoppysMilk|HotDog|DustBunny|Romper(Duck|Frog)|MysteryBottle)',
    'Living/Saved/Floor/Duck', 'Bathroom/Saved/Corner/BathDuck', '.*/(WindUpBird|NestDuck|WoodenHorse|ToyHorse|BedtimeBear|Parcel|Plush.*)',      # toys
    'KidsRoom/Saved/.*Unicorn', 'Rides/Saved/Unicorn', 'KidsRoom/Fixed/StoneFrog', 'RuneRoom/Saved/SnowSill/Swan',  # of wood, stone and ice
    '.*/(Portrait|SmilingCat|(Orange|Pink|Yellow)Fish|MagnetBoard/.*|BatWindow/Switch|WingShop/Butterfly|ArchButterfly|ButterflyOrnament)',  # pictures
    '.*/(GardenDoors|Television|TV|ParlourClock|FarDragon)',     # behind glass, inside a clock, and far away
)))
PARTS = {'Saved', 'Fixed', 'Floor', 'Corner', 'Gifts'}           # of a room, and no prop


def drawn():
    for path in glob.glob(f'{CONTENT}/**/*.svg', recursive=True):
        with open(path) as file:
            drawing = re.fullmatch(r'<svg[^>]*>\s*<use href="#animal-([a-z-]+)"[^>]*/>\s*</svg>\s*', file.read())
        if drawing and not re.fullmatch(TOYS, drawing[1]):
            yield os.path.basename(path).removesuffix('.svg')


class Walk:
    def __init__(self, play, room):
        self.play, self.room = play, room
        self.do, self.parts, self.mouths, self.unseen = play.do, {}, [], []
        self.do(f'room {room}', 'step 120')
        for each in self.do(f'find {room}/'):
            path = each['path']
            answer = play.game.ask(f'get {json.dumps(path)}')
            if answer['ok']:                   # else there are two
                self.parts[path] = answer['result']['components']
                if 'ZDHovering' in self.parts[path] and self.get(path, 'ZDHovering hoverTag')['name'] == 'Animals\\AnimalMouth':
                    self.mouths.append(path)

    def get(self, path, component=''):
        return self.do(f'get {json.dumps(path)} {component}')

    def owner(self, path):
        """What a finger gets of it, or else itself."""
        above = path
        while above and not {'ZDClickableObject', 'ZDDraggableObject'} & set(self.parts.get(above, ())):
            above = above.rpartition('/')[0]
        return above or path

    def animals(self, pictures):
        for path, parts in self.parts.items():
            if 'SpriteRenderer' in parts and self.get(path, 'SpriteRenderer sprite') in pictures or CALLED.search(path):
                yield self.owner(path)

    def eats(self, animal):
        beside = lambda mouth: mouth.rpartition('/')[0]
        return any(mouth.startswith(f'{animal}/') or beside(mouth).rpartition('/')[2] not in PARTS and f'{animal}/'.startswith(f'{beside(mouth)}/')
                   for mouth in self.mouths)

    def hold_carrot(self, x):
        """A finger takes it beside the place."""
        left, right = (self.do(f'room {self.room} {end}', 'step 2', 'room')['camera'][0] for end in (0, 1))
        middle = self.do(f'room {self.room} {min(max((x - left) / max(right - left, 0.01), 0), 1)}', 'step 2', 'room')['camera'][0]
        for aside in 0, 2, -2, 4, -4:          # something may stand in front
            self.do(f'set HeldCarrot ZDDraggableObject startXPos {middle + aside}', 'set HeldCarrot ZDDraggableObject startYPos 0.3',
                    'call HeldCarrot ZDDraggableObject ResetToInitialPosition false', 'step 20')
            if grip := self.do('reach HeldCarrot')['at']:
                self.do('touch 0 down world %s %s' % tuple(grip), 'step 20')
                self.point([grip[0], grip[1] + 0.8])
                if self.get('HeldCarrot', 'ZDDraggableObject isMoving'):
                    return True
                self.do('touch 0 up world %s %s' % tuple(self.finger), 'step 30')
        return False

    def point(self, goal):
        self.finger = goal
        self.do('touch 0 move world %s %s' % tuple(goal), 'step 2')

    def knock(self, mouth):
        """At the innermost house or door of it that one sees."""
        house = self.owner(mouth)
        while not self.get(house)['active']:
            house = self.owner(house.rpartition('/')[0])
        self.tap(house)

    def tap(self, path):
        """With the hand that has no carrot."""
        x, y = next((each['at'] for each in self.do(f'touchables {self.room}') if each['path'] == path and each['at']), self.get(path)['position'][:2])
        self.do(f'touch 1 down world {x} {y}', 'step 4', f'touch 1 up world {x} {y}')

    def hold_to(self, mouth):
        at, carrot = self.get(mouth)['position'], self.get('HeldCarrot')['position']
        self.point([self.finger[i] + at[i] - carrot[i] - (0, 0.38)[i] for i in (0, 1)])

    def is_bitten(self):
        return self.get('HeldCarrot', 'ZDEFoodItem currentState') != WHOLE

    def uncover(self, mouth):
        """A drawer may hide it. Nobody eats through that."""
        answer = self.play.game.ask(f'reach {self.owner(mouth)}')
        if answer['ok'] and not answer['result']['seen'] and (front := answer['result']['behind']) and not answer['result']['movable']:
            aside = self.finger
            self.hold_to(mouth)
            self.do('step 60')
            is_part = front.startswith((self.owner(mouth), mouth.rpartition('/')[0]))      # of who eats, or painted on the wall
            if self.is_bitten() and not is_part:
                self.unseen.append(f'{mouth} eats behind {front}')
            self.point(aside)
            self.tap(front)
            self.do('step 60')

    def is_seen(self, mouth):
        """It neither hides behind something nor sleeps."""
        answer = self.play.game.ask(f'reach {self.owner(mouth)}')
        return (not answer['ok'] or answer['result']['seen'] > 0) and any(each['path'] == mouth and each['at'] for each in self.do(f'receivers {self.room}'))

    def bites(self, mouth):
        """Follows it, as it may be on its way, for some seconds. Who hides comes out at a tap on the house. None: nobody gets to it."""
        if not self.hold_carrot(self.get(mouth)['position'][0]):
            return None
        self.do(f'set HeldCarrot ZDEFoodItem currentState {WHOLE}')
        self.uncover(mouth)
        self.do(f'set HeldCarrot ZDEFoodItem currentState {WHOLE}')
        shown = 0
        for turn in range(240):
            if self.get(mouth)['active']:
                shown += 1
            elif turn % 80 == 5:
                self.knock(mouth)
            self.hold_to(mouth)
            if self.is_bitten():
                return True
        return False if shown > 100 and self.is_seen(mouth) else None

    def eats_up(self, mouth):
        """What a finger brings there and lets go in the same moment."""
        self.do(f'set HeldCarrot ZDEFoodItem currentState {WHOLE}')
        before, goal = self.get(mouth)['position'], self.finger
        self.point([goal[0], goal[1] - ASIDE])
        self.do('step 10')
        goal = [a + now - old for a, now, old in zip(goal, self.get(mouth)['position'], before)]
        self.do('touch 0 move world %s %s' % tuple(goal), 'touch 0 up world %s %s' % tuple(goal), 'step 2')
        if self.do('held'):                    # who has just gone in opens once more for it
            self.do('step 90')
        return self.get('HeldCarrot', 'ZDEFoodItem currentState') < 0

    def refusals(self, every):
        answers = {}
        for mouth in [mouth for mouth in self.mouths if '/Pool/' not in mouth][::every]:   # a machine has yet to give it
            answers[mouth] = self.bites(mouth)
            if answers[mouth] and not self.eats_up(mouth) and self.is_seen(mouth):
                yield f'{mouth} leaves a carrot that is let go there'
            if self.do('held'):
                self.do('touch 0 up world %s %s' % tuple(self.finger), 'step 30')
        yield from self.unseen
        yield from (f'{mouth} refuses a carrot' for mouth, bites in answers.items() if bites is False)
        if len(answers) > 3:                   # one alone may have gone to bed
            yield from rooms.too_few(self.room, len([mouth for mouth, bites in answers.items() if bites is not None]), len(answers))

    def faults(self, every):
        pictures = set(drawn())
        for animal in sorted(set(self.animals(pictures))):
            if not LIFELESS.fullmatch(animal) and not self.eats(animal):
                yield f'nobody can feed {animal}'
        yield from self.refusals(every)


if __name__ == '__main__':
    rooms.tell_faults(lambda play, room, every: Walk(play, room).faults(every), CARROT)
