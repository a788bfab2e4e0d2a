#!/usr/bin/env python3
"""What is let go comes to rest: rests.py GAME SCENE [--every N] [ROOM...]

In every room a finger taps each thing that can be carried, and stops it in the middle of what that began. Then it lifts it,
sweeps the floor with it, and holds it over a guest's head. There it lets go, and she may take it. Then it does the same again,
and puts it back. Ten seconds after each release the thing neither moves nor is heard, unless it did before, or plays because she
holds it. With `--every` only each Nth thing is tried.
"""
import json
import math

from rooms import name, tell_faults, too_few

GUEST = {'blueprint': 'DollWoman', 'name': 'Guest', 'number': 950, 'set': {'ZDECharacterController.addToMenu': False}}
HEAD = 'Guest/Look/Sprites/Head'
BESIDE, SWEEP = 2, 1.2                         # units: from the thing to the guest, and along the floor
END = 600                                      # frames in which everything has ended
PLAYED = {'ZDEInstrument'}                     # as long as somebody holds it
ALIVE = {'ZDECharacterController', 'ZDEPetController'}
STEERED = {'ZDERemoteToy'}                     # on until a finger touches something else
PLAYERS = '/GemHollow/', '/Turntable/'         # what lies there plays until somebody stops it
LIT = {'lamp-hum-loop'}                        # the gem lamp hums on without its gem, until a tap puts it out
ENCHANTING = {'ZDEPotion', 'ZDCVillageMisteryBottle'}              # afterwards she is no guest any more


class Walk:
    def __init__(self, play, room):
        self.play, self.room, self.do, self.tried, self.slipped = play, room, play.do, 0, set()
        self.ends = [self.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]

    def ask(self, line):
        return self.play.game.ask(line).get('result')

    def look(self, x):
        left, right = self.ends
        self.do(f'room {self.room} {min(max((x - left) / max(right - left, 0.01), 0), 1)}', 'step 2')

    def place_guest(self, x):
        self.do(f'set Guest ZDDraggableObject startXPos {x}', 'set Guest ZDDraggableObject startYPos 0.6',
                'call Guest ZDDraggableObject ResetToInitialPosition false', 'step 60')

    def found(self, called):
        """It may be in her hand now, or used up."""
        paths = [each['path'] for each in self.play.named(called) if each['active']]
        return paths[0] if len(paths) == 1 else None

    def unrest(self, path):
        """What moves of it, and all that goes on sounding."""
        seen = self.do('watch 120')
        loops = {voice['clip'] for voice in self.do('sounds heard') if voice['loop']}
        return {each for each in seen['moved'] if f'/{name({"path": path})}/' in f'/{each}/'}, loops - LIT

    def move(self, x, y, frames=2):
        self.finger = [x, y]
        self.do(f'touch 0 move world {x} {y}', f'step {frames}')

    def play_with(self, called, goal):
        """Answers whether a finger got it. It lets go in the middle of a movement."""
        path = self.found(called)
        reach = path and self.ask(f'reach {path}')
        if not reach or not reach['at']:
            return False
        x, y = reach['at']
        self.do(f'touch 0 down world {x} {y}', 'step 2', 'touch 0 up', 'step 12')
        if not (path := self.found(called)) or not (reach := self.ask(f'reach {path}')) or not reach['at']:
            return False
        x, y = reach['at']
        caught, later = (self.do(f'touch 0 down world {x} {y}', f'step {frames}', f'get {json.dumps(path)}')['position'] for frames in (2, 4))
        if math.dist(caught, later) > 0.01:
            self.slipped.add(path)
        self.move(x, y + 0.6, 12)
        held = self.do('held')
        if held and name(held[0]) == called:
            for height in 1.4, 0.7:            # long tools and short ones
                for way in -1, 1, -1:
                    for part in range(1, 5):
                        self.move(x + way * SWEEP * part / 4, height)
            head = self.ask(f'get {HEAD}')['position']
            self.move(head[0], head[1] + 0.2, 40)
            self.move(*(goal or [head[0] + 0.1, head[1] + 0.2]))
        self.do('touch 0 up world %s %s' % tuple(self.finger), f'step {END}')
        return bool(held) and name(held[0]) == called

    def faults(self, thing):
        called, parts = name(thing), {*(self.ask(f'get {json.dumps(thing["path"])}') or {}).get('components', ['ZDEPetController'])}
        if parts & (ALIVE | ENCHANTING | STEERED) or any(place in thing['path'] for place in PLAYERS) or self.found(called) is None:
            return
        x, y = thing['at']
        middle = sum(self.ends) / 2
        self.look(x)
        self.place_guest(x + (BESIDE if x < middle else -BESIDE))
        before = self.unrest(thing['path'])
        for where, goal in ('let go on a guest', None), ('put back', [x, y]):
            if not self.play_with(called, goal) or not (path := self.found(called)):
                return
            self.tried += 1
            if PLAYED & parts and '/Guest/' in path or any(place in path for place in PLAYERS):
                continue
            moving, heard = (now - then for now, then in zip(self.unrest(path), before))
            if moving or heard:                # the tap may have lit a candle, which the next one puts out
                at = (self.ask(f'reach {path}') or {}).get('at')
                if at:
                    self.do('touch 0 down world %s %s' % tuple(at), 'step 2', 'touch 0 up', 'step 300')
                moving, heard = (now & then for now, then in zip(self.unrest(path), (moving, heard)))
            if moving or heard:
                yield f'{path}, {where}: {sorted(moving)} still moves, and {sorted(heard)} is heard'
                return

    def all_faults(self, every):
        self.do('step 400')                    # the balloon lands
        things = [thing for thing in self.play.props(self.room) if thing['carried']][::every]
        for thing in things:
            yield from self.faults(thing)
        yield from (f'{path} moves away under a finger' for path in sorted(self.slipped))
        self.do('call Guest ZDECharacterController HideCharacter')
        print(f'{self.room}: {self.tried} times something was let go', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Walk(play, room).all_faults(every), GUEST)
