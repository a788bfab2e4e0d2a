#!/usr/bin/env python3
"""Five fingers at once: romp.py GAME SCENE [--every N] [ROOM...]

In every room they press, rest and slide at random for ten rounds, on toys and beside them, often two on one. Afterwards no
toy believes that it is still held or pressed: each hears one more tap, and its lift. With `--every` only each Nth is asked.
"""
import json
import random

from presses import Presses
from rooms import tell_faults, too_few

ROUNDS, FINGERS = 10, 5


class Romp(Presses):
    def play_wildly(self):
        chance = random.Random(self.room)
        toys = {path for path, _ in self.toys()}
        spots = [thing['at'] for thing in self.play.do(f'touchables {self.room}')
                 if thing['at'] and (thing['carried'] or thing['path'] in toys)]
        for _ in range(ROUNDS):
            self.look(chance.choice(spots)[0])
            view = self.play.do('room')
            beside = lambda spot: abs(spot[0] - view['camera'][0])
            is_under_menu = lambda spot: spot[1] > 7.2 and beside(spot) > 2.4       # whose gifts would lie over the room
            near = [spot for spot in spots if beside(spot) < view['size'][0] / 2 - 1 and not is_under_menu(spot)] or [[view['camera'][0], 1]]
            shared = chance.choice(near)
            places = [chance.choice([shared, chance.choice(near)]) for _ in range(FINGERS)]
            down = set()
            for _ in range(60):
                finger = chance.randrange(FINGERS)
                x, y = places[finger]
                if finger not in down:
                    action, down = 'down', down | {finger}
                else:
                    action = chance.choice(['move', 'move', 'up'])
                    x, y = x + chance.choice([0.05, 2]) * chance.uniform(-1, 1), y + chance.uniform(-0.1, 0.1)
                    down -= {finger} if action == 'up' else set()
                self.play.game.ask(f'touch {finger} {action} world {x} {y}')       # refused once a film has lifted them all
                self.play.do(f'step {chance.choice([1, 3, 16])}')
            for finger in down:
                self.play.game.ask(f'touch {finger} up world {places[finger][0]} {places[finger][1]}')
            self.play.do('step 60')
        self.play.do('step 600')
        if self.play.do('scene')['scene'] != self.play.scene:      # a gate or the balloon has taken them along
            self.play.do(f'scene {self.play.scene}', 'settle', 'step 10')
        if any(target['path'].startswith('TravelMap/') for target in self.play.do('targets')):     # it lies over the room
            self.play.do('back', 'step 120')

    def all_faults(self, every):
        self.play_wildly()
        for thing in self.play.do(f'touchables {self.room}'):
            path = json.dumps(thing['path'])
            if thing['carried'] and self.play.game.ask(f'get {path} ZDDraggableObject isMoving').get('result') is True:
                yield f'{path} believes that it is held'
        toys = sorted(self.toys(), key=lambda toy: toy[0].endswith('TakeOff'))[::every]    # the map opens behind it
        for path, _ in toys:
            if not (at := self.spot(path)):
                continue
            self.play.do(f'listen {json.dumps(path)}')
            self.touched += 1
            for _ in range(2):
                self.press(at, [0, 0, 0])
                told = sorted(event for event in self.heard(path) if event in ('OnPointerDown', 'OnPointerUp'))  # what gives something lets go first
                if told or self.takes_taps(path):
                    break
                self.play.do('step 60')        # a tree has just begun to shake
            if told != ['OnPointerDown', 'OnPointerUp']:
                yield f'{path} hears {told} of a tap'
            self.play.do('step 90')
        yield from too_few(self.room, self.touched, len(toys))
        print(f'{self.room}: {self.touched} toys', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Romp(play, room).all_faults(every))
