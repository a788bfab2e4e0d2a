#!/usr/bin/env python3
"""What a child puts down can be taken up again: reach.py GAME SCENE [--every N] [ROOM...]

In every room a marble is let go all along the floor, near and far, and on every shelf, table and ledge. Each time it
can be seen, also while it falls, and a finger takes it where it is seen. Only what a finger can carry aside may hide it.
What is let go on the painted front of a table does not fall to the floor. A teddy that falls before a button by itself
leaves it free. A doll stands before each button and on either side of it, and what one still sees of it answers. With
`--every` only each Nth place and button is tried.
"""
import json
import math

from rooms import tell_faults

STEP = 0.5                                     # from place to place
DEPTHS = 0.05, 0.5, 1, 1.5, 1.95               # on the floor
LIFT, FRONT = 0.15, 0.3                        # above a shelf, and below its edge
GAP = 0.4
AIR = 4.5                                      # before the furniture
LEAST, SHARE = 0.03, 0.5                       # square units that take a finger, and how much that is of all one sees
MARBLE = {'blueprint': 'Carried', 'name': 'LostMarble', 'picture': 'food-strawberry',       # it fits nowhere
          'set': {'ZDDraggableObject.canBeDestroyed': False}}
DOLL = {'blueprint': 'DollWoman', 'name': 'LostDoll', 'number': 960, 'set': {'ZDECharacterController.addToMenu': False}}
TALL, BESIDE = 4.5, (0, -0.7, 0.7)
NECK = 0.75, 1.1                               # from her middle: nothing of her is seen there
BUTTON = 0.3                                   # square units that are worth a look
TEDDY = MARBLE | {'name': 'LostTeddy', 'picture': 'bedroom-teddy'}


def places(surfaces):
    """Where the marble's foot is let go, and whether that is on the front of something."""
    for surface in surfaces:
        (left, low), (right, high) = surface['from'], surface['to']
        count = max(int((right - left) / STEP), 1)
        heights = [(low + depth, False) for depth in DEPTHS if low + depth < high] if surface['area'] else [(high + LIFT, False)]
        if low == high:
            heights.append((AIR, False) if '/Floor' in surface['path'] else (high - FRONT, True))
        for number in range(count):
            x = left + (number + 0.5) * (right - left) / count
            yield from (((x, y), is_front) for y, is_front in heights if 0 < y < 9)
        for other in surfaces:                 # between two seats of a bench
            if not surface['area'] and '/Floor' not in surface['path'] and 0 < other['from'][0] - right < GAP and other['to'][1] == high:
                yield ((right + other['from'][0]) / 2, high - FRONT), True


class Walk:
    def __init__(self, play, room):
        self.play, self.room = play, room
        self.ends = [play.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]

    def look(self, x):
        left, right = self.ends
        share = (x - left) / (right - left) if right > left else 0.5
        self.play.do(f'room {self.room} {min(max(share, 0), 1)}', 'step 1')

    def drop(self, thing, x, y):
        """It falls from there by itself."""
        self.look(x)
        place = self.play.do(f'get {thing}')['path'].rpartition('/')[0]
        if place and 'ZDSocket' in self.play.do(f'get {json.dumps(place)}')['components']:      # the wrapping desk has taken it
            self.play.do(f'call {json.dumps(place)} ZDSocket DiscardAll')
        self.play.do(f'set {thing} ZDDraggableObject startXPos {x}', f'set {thing} ZDDraggableObject startYPos {y}',
                     f'call {thing} ZDDraggableObject ResetToInitialPosition false',
                     f'call {thing} ZDDraggableObject BeginDrop', 'step 70')

    def begin(self, x):
        """Puts the marble near there, on the floor or on what stands there; answers where a finger takes it."""
        for aside in 0, -2, 2, -4, 4:
            self.drop('LostMarble', x + aside, 3)
            if grip := self.grip():
                return grip

    def grip(self):
        """Once it has rolled aside."""
        places = [self.play.do('get LostMarble')['position']]
        while places[-1] not in places[:-1] and len(places) < 30:
            places.append(self.play.do('step 10', 'get LostMarble')['position'])
        reach = self.play.do('reach LostMarble')
        return reach['at'] if reach['free'] >= LEAST else None

    def carry(self, grip, place):
        """A finger takes it by the grip, and lets go when its foot is at the place. False when it got something else."""
        foot = self.play.do('get LostMarble')['position']
        goal = [place[i] + grip[i] - foot[i] for i in (0, 1)]
        self.look(grip[0])
        self.play.touch('down', [grip])
        self.play.touch('move', [[grip[0], grip[1] + 0.5]])
        if not self.play.do('get LostMarble ZDDraggableObject isMoving'):
            self.play.touch('up', [grip])
            return False
        self.look(place[0])
        self.play.touch('move', [goal])
        self.play.do('step 14')
        self.play.touch('up', [goal])
        falls = [self.play.do(f'step {frames}', 'reach LostMarble') for frames in (5, 8)]  # past an arrow
        self.vanishes = not any(each['seen'] or each['movable'] for each in falls)
        self.play.do('step 57')
        return True

    def is_on_floor(self):
        return '/Floor' in self.play.do('get LostMarble')['path']

    def falls_off(self, place):
        """Whether it fell to the floor, and would have stayed on that board if it had been let go a little higher,
        and not on what stands before it, such as a rocking horse."""
        if not self.is_on_floor():
            return False
        grip, height = self.grip() or self.begin(place[0]), place[1] + FRONT
        return grip and self.carry(grip, [place[0], height + LIFT]) and abs(self.play.do('get LostMarble')['position'][1] - height) < LIFT

    def covered(self, every):
        """The buttons that the teddy hides. Then it is put away: a doll would step aside for it."""
        self.play.do('call LostTeddy ZDDraggableObject SetActive true')
        buttons = [each for each in self.play.things(self.room) if not each['carried'] and each['at']]
        for button in buttons[::every]:
            x, y = button['at']
            self.drop('LostTeddy', x + 5, 0.1)
            self.look(x)
            before = self.play.do(f'reach {button["path"]}')
            self.drop('LostTeddy', x, y)
            self.play.do('step 120')
            looks = [self.play.do(f'reach {button["path"]}'), self.play.do('step 300', f'reach {button["path"]}')]   # a crab walks on
            after = max(looks, key=lambda look: look['free'])
            if after['free'] < before['free'] / 4 and 'LostTeddy' in (after['behind'] or ''):
                yield f'{button["path"]}: free {before["free"]:.2f}, and {after["free"]:.2f} behind {after["behind"]}'
        self.play.do('call LostTeddy ZDDraggableObject SetActive false')

    def stand(self, x, y):
        self.play.do(f'set LostDoll ZDDraggableObject startXPos {x}', f'set LostDoll ZDDraggableObject startYPos {y}',
                     'call LostDoll ZDECharacterController ShowCharacter', 'call LostDoll ZDDraggableObject ResetToInitialPosition true', 'step 40')
        self.look(x)

    def kept_by_doll(self, every):
        """The buttons that one sees beside her, and that don't answer. A painted one has no picture: its middle is tried."""
        buttons = [each for each in self.play.props(self.room) if not each['carried'] and each['at'][1] < TALL]
        for path, (x, y) in [(each['path'], each['at']) for each in buttons[::every]]:
            self.play.do('call LostDoll ZDECharacterController HideCharacter')
            self.look(x)
            alone = self.play.do('step 5', f'reach {path}')
            is_painted = not alone['seen'] and alone['behind'] == path
            if is_painted:
                for x_of_doll in x - NECK[0], x + NECK[0]:
                    self.stand(x_of_doll, y - NECK[1])
                    stands = math.dist(self.play.do('get LostDoll')['position'][:2], [x_of_doll, y - NECK[1]]) < 0.05
                    if stands and 'LostDoll' in (self.play.do(f'reach {path}')['behind'] or ''):
                        yield f'{path}, painted beside the neck of a doll at {x_of_doll:.2f}'
            for aside in BESIDE if alone['free'] > 0.9 * alone['seen'] else ():
                self.stand(x + aside, 0.5)
                looks = [self.play.do(f'reach {path}')]
                if looks[0]['free'] < SHARE * looks[0]['seen']:        # a tree that shakes its leaves takes no tap
                    looks.append(self.play.do('step 300', f'reach {path}'))
                reach = max(looks, key=lambda look: look['free'])
                if reach['seen'] > BUTTON and reach['free'] < SHARE * reach['seen'] and any('LostDoll' in each for each in reach['others']):
                    yield f'{path}: a doll {aside} beside it leaves {reach["free"]:.2f} of {reach["seen"]:.2f}'
        self.play.do('call LostDoll ZDECharacterController HideCharacter')

    def faults(self, every):
        yield from self.covered(every)
        yield from self.kept_by_doll(every)
        tried = list(places(self.play.do(f'surfaces {self.room}')))[::every]
        for place, is_front in tried:
            here = f'{self.room}, let go at {place[0]:.2f} {place[1]:.2f}'
            grip = self.grip() or self.begin(place[0])
            if not grip or not self.carry(grip, place):
                yield f'{here}: no finger takes it where it was before'
                continue
            reach = self.play.do('reach LostMarble')
            if self.vanishes and reach['seen']:
                yield f'{here}: not seen while it falls'
            if is_front and self.falls_off(place):
                yield f'{here}: falls to the floor'
            if reach['free'] < LEAST and not reach['movable']:      # a tap opens the chest that has shut by itself
                at = self.play.do('get LostMarble')['position'][:2]
                self.play.touch('down', [at])
                self.play.touch('up', [at])
                reach = self.play.do('step 60', 'reach LostMarble')
            if (reach['free'] < LEAST or reach['free'] < SHARE * reach['seen']) and not reach['movable']:
                yield f'{here}: seen {reach["seen"]:.2f}, free {reach["free"]:.2f}, behind {reach["behind"]}'
        if not tried:
            yield f'{self.room} has no floor'
        print(f'{self.room}: {len(tried)} places', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Walk(play, room).faults(every), MARBLE, TEDDY, DOLL)
